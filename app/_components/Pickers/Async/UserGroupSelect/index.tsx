import { type ChosenEntries, UserGroupContextStateProvider } from "../context/UserGroupContext";
import UserGroupSelectAutocomplete, { type UserGroupSelectAutocompleteProps } from "./UserGroupSelectAutocomplete";

type Props = UserGroupSelectAutocompleteProps & {
  loopId?: number | string;
  /** The selection to start with; later changes are not read. */
  value?: ChosenEntries;
};

/** Chooses members and groups by a part of their name, by a pasted list, and people from outside by their address. */
export default function UserGroupSelect({ loopId, value, ...input }: Props) {
  return (
    <UserGroupContextStateProvider roomGroups loopId={loopId} multiple={input.multiple} defaultValue={value}>
      <UserGroupSelectAutocomplete {...input} />
    </UserGroupContextStateProvider>
  );
}
