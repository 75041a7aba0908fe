import type { SearchEntity } from "app/types/lookup";
import type { ReactNode } from "react";
import NewProfileIcon from "../elements/NewProfileIcon";
import type { AvatarUser } from "../elements/UserAvatar";
import { getGroupItem, Item, Name, UnknownGroupItem } from "../Pickers/Async/shared/StyledComponents";

const AutoCompleteUserOption = ({ typeSpecificProps }: SearchEntity) => {
  const user = typeSpecificProps as AvatarUser;
  return (
    <Item>
      <NewProfileIcon user={user} size={25} />
      <Name>{user.displayName}</Name>
    </Item>
  );
};

const AutoCompleteGroupOption = ({ typeSpecificProps }: SearchEntity) =>
  getGroupItem(typeSpecificProps as { name: string });

/** How entities are drawn, by their type. All others show their label. */
const optionComponentMap: Partial<Record<SearchEntity["type"], (entity: SearchEntity) => ReactNode>> = {
  user: AutoCompleteUserOption,
  group: AutoCompleteGroupOption,
};

/** An entity in the list or in its tag. */
export default function AutoCompleteOption(entity: SearchEntity) {
  const Option = optionComponentMap[entity.type] ?? UnknownGroupItem;
  return <Option {...entity} />;
}
