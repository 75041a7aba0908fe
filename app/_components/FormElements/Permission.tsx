import styled from "app/theme/styled";
import type { GroupHit, MemberHit } from "app/types/lookup";
import { type ChangeEvent, memo, useEffect, useEffectEvent, useId, useState } from "react";
import GroupSelect from "../Pickers/Async/GroupSelect";
import UserSelect from "../Pickers/Async/UserSelect";
import Label from "./Label";
import Select from "./Select";

/**
 * Who may do something. The latest of the three kinds of choice counts; the others are empty. All three are empty while
 * nothing is chosen after a change of type.
 */
export interface PermissionSelection {
  permissionType: string;
  permissionValue: string;
  adminLevelSelected?: string;
  usersSelected?: MemberHit[] | Record<string, never>;
  groupsSelected?: GroupHit[] | Record<string, never>;
}

/** Every report has these values, also where members or groups are chosen: the other fields tell the choice. */
const startingPermission = { permissionType: "admin", permissionValue: "super" };

const Panel = styled.div({ maxWidth: 360 });

const toOptions = (...values: string[]) => values.map((value) => ({ label: value, key: value, value }));
const permissionTypeOptions = toOptions("admin", "group", "user");
const adminLevelOptions = toOptions("super", "app", "team", "all");

interface Props {
  title: string;
  onChange: (selection: PermissionSelection) => void;
}

/** Says who may do something: everybody of a level, or certain members or groups. */
const Permission = memo(function Permission({ title, onChange }: Props) {
  const [permissionType, setPermissionType] = useState("admin");
  const [adminLevelSelected, setAdminLevelSelected] = useState("super");
  const id = useId();

  const reportFirst = useEffectEvent(() => onChange(startingPermission));
  useEffect(() => reportFirst(), []);

  function report(choice: Partial<PermissionSelection>) {
    const selection = { adminLevelSelected: "", usersSelected: {}, groupsSelected: {}, ...choice };
    setAdminLevelSelected(selection.adminLevelSelected);
    onChange({ ...startingPermission, ...selection });
  }
  // The fields of another type start empty: whoever was chosen before must not keep the right unseen.
  const handlePermissionSelect = (event: ChangeEvent<HTMLSelectElement>) => {
    setPermissionType(event.target.value);
    report({});
  };
  const handleAdminPermissionSelect = (event: ChangeEvent<HTMLSelectElement>) =>
    report({ adminLevelSelected: event.target.value });

  return (
    <Panel>
      <Label htmlFor={id} styles={{ textTransform: "uppercase" }}>
        {title}
      </Label>
      <Select
        id={id}
        label="Security Type"
        name="security_type"
        placeholder="Select Brevanta Security Type"
        options={permissionTypeOptions}
        value={permissionType}
        onChange={handlePermissionSelect}
      />
      {permissionType === "admin" && (
        <Select
          label="Admin Level"
          name="admin"
          placeholder="Select Brevanta Security Level"
          options={adminLevelOptions}
          value={adminLevelSelected}
          onChange={handleAdminPermissionSelect}
        />
      )}
      {permissionType === "user" && (
        <>
          <Label>User Level</Label>
          <UserSelect multiple onChange={(usersSelected) => report({ usersSelected })} />
        </>
      )}
      {permissionType === "group" && (
        <>
          <Label>Group Level</Label>
          <GroupSelect multiple onChange={(groupsSelected) => report({ groupsSelected })} />
        </>
      )}
    </Panel>
  );
});

export default Permission;
