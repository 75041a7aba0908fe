import { type ChosenGroups, GroupContextStateProvider } from "../context/GroupContext";
import GroupSelectAutocomplete, { type GroupSelectAutocompleteProps } from "./GroupSelectAutocomplete";

type Props = GroupSelectAutocompleteProps & {
  loopId?: number | string;
  /** The selection to start with; later changes are not read. */
  value?: ChosenGroups;
};

/** Chooses groups by a part of their name. */
export default function GroupSelect({ loopId, value, ...input }: Props) {
  return (
    <GroupContextStateProvider loopId={loopId} multiple={input.multiple} defaultValue={value}>
      <GroupSelectAutocomplete {...input} />
    </GroupContextStateProvider>
  );
}
