import { type ChosenMembers, UserContextStateProvider } from "../context/UserContext";
import UserSelectAutocomplete, { type UserSelectAutocompleteProps } from "./UserSelectAutocomplete";

type Props = UserSelectAutocompleteProps & {
  /** The room whose members come first. */
  loopId?: number | string;
  /** The selection to start with; later changes are not read. */
  value?: ChosenMembers;
  /** Ids of members who are never offered. */
  suppressionList?: (number | string)[];
};

/** Chooses members of the app by a part of their name. */
export default function UserSelect({ loopId, value, suppressionList, ...input }: Props) {
  const { multiple } = input;
  return (
    <UserContextStateProvider {...{ loopId, multiple, suppressionList }} defaultValue={value}>
      <UserSelectAutocomplete {...input} />
    </UserContextStateProvider>
  );
}
