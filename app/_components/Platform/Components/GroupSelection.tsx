/*
 * Lets a member pick groups and confirm them with a button. Each change is kept here and passed on
 * through onChange; the button hands the kept list to confirm, unless a typed name is still
 * without a pick.
 */
import Button from "app/_components/FormElements/Button";
import Label from "app/_components/FormElements/Label";
import GroupSelect from "app/_components/Pickers/Async/GroupSelect";
import type { GroupHit } from "app/types/lookup";
import { useState } from "react";
import { tellOpenName } from "../../Pickers/shared/openName";

interface Props {
  /** The selection to start with. */
  groups: GroupHit[];
  onChange: (groups: GroupHit[]) => void;
  confirm: (groups: GroupHit[]) => void;
}

/** Chooses the groups that may use an app. */
export default function GroupSelection({ groups, onChange, confirm }: Props) {
  const [chosen, setChosen] = useState(groups);
  const choose = (changed: GroupHit[]) => {
    setChosen(changed);
    onChange(changed);
  };
  // The button passes its parent, this box, to tellOpenName, which searches it for the picker's
  // input. So the button must stay a direct child of the box around GroupSelect. When a name is
  // open, tellOpenName returns true and confirm is not called.
  return (
    <div style={{ width: 420, maxWidth: "100%" }}>
      <Label>Groups</Label>
      <GroupSelect multiple value={groups} onChange={choose} />
      <Button
        type="button"
        onClick={({ currentTarget }) => tellOpenName(currentTarget.parentElement) || confirm(chosen)}
      >
        Set Permissions
      </Button>
    </div>
  );
}
