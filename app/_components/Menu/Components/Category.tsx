/*
 * Draws a category's row with a button that folds it and, outside the favorites, one that creates
 * something in it. The row keeps no state: whether it is open comes from the parent, and a click
 * reports back through toggle and also to the store. Membership in CHAT_CATEGORIES decides the
 * title, the class and the action of the create button together.
 */
import { startChatRoomCreator } from "app/_actions/chatActions";
import { updateCategory } from "app/_actions/menuActions";
import ElementIcon from "app/_components/elements/Icon";
import {
  CategoryContainer,
  CategoryToggle,
  Create,
  ExpandIconContainer,
  getIcon,
  Name,
} from "app/_components/Menu/Helpers/CategoryStyledComponents";
import { CHAT_CATEGORIES, type MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import type { MouseEvent } from "react";

interface Props {
  data: MenuTreeNode;
  isOpen: boolean;
  isNested: boolean;
  locked: boolean;
  toggle: () => void;
}

/** A category of the menu. It opens and closes, and offers to start a new room in it. */
export default function Category({ data: { itemKey, name, parent }, isOpen, isNested, locked, toggle }: Props) {
  const dispatch = useAppDispatch();
  const isForChats = CHAT_CATEGORIES.includes(itemKey);
  const isDM = itemKey === "directMessagesSection";
  // Matters only for chat categories: directMessagesSection gives direct_message, another chat
  // category gives chat_room. The rest use home_create_loop.
  const createKey = isDM ? "direct_message" : "chat_room";

  const createTitle = t(isForChats ? createKey : "home_create_loop");

  function turn(event: MouseEvent): void {
    // Keeps the click from handlers on elements further out.
    event.stopPropagation();
    toggle();
    // isOpen is still the value from before the click, even after toggle has run, so it is
    // inverted here: an open category sends 0, a closed one sends 1.
    dispatch(updateCategory({ categoryKey: itemKey, update: { expand: isOpen ? 0 : 1 } }));
  }

  function create(event: MouseEvent): void {
    event.stopPropagation();
    // The creator learns by this flag whether to start a direct message; the other branch names
    // the category in the address instead.
    if (isForChats) dispatch(startChatRoomCreator(isDM));
    else ZELTO.appRouter.navigate(`/rooms?fromCategory=${itemKey}`, { trigger: true });
  }

  return (
    <CategoryContainer className="mainCategoryContainer" data-key={itemKey} data-parent={parent} isNested={isNested}>
      <CategoryToggle type="button" aria-expanded={isOpen} title={name} onClick={turn}>
        <ExpandIconContainer className="categoryToggleIcon" locked={locked}>
          {getIcon(isOpen)}
        </ExpandIconContainer>
        <Name locked={locked}>{name}</Name>
      </CategoryToggle>
      {itemKey !== "favoritesSection" && (
        <Create
          type="button"
          className={isForChats ? "navChatCreate" : "navLoopCreate"}
          title={createTitle}
          aria-label={isForChats ? undefined : `${createTitle}: ${name}`}
          onClick={create}
        >
          <ElementIcon name="circle-plus" />
        </Create>
      )}
    </CategoryContainer>
  );
}
