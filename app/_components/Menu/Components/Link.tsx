/*
 * Draws one entry of the menu with its icon, presence mark, unread count and favorite star. The
 * address is worked out once from the entry's info and serves both the anchor and the router.
 * Selection, unread counts and online rooms come from the store, so the row follows them without
 * help from its parent. The star is a separate button beside the anchor, so using it does not open
 * the entry.
 */
import { updateFavorites } from "app/_actions/menuActions";
import { openSupportModal } from "app/_actions/modalActions";
import ElementIcon from "app/_components/elements/Icon";
import {
  FavoriteIcon,
  getLinkIcon,
  IconContainer,
  LeftInnerContrainer,
  LinkContainer,
  Name,
  PresenceBubble,
  RightInnerContainer,
  UnreadBubble,
} from "app/_components/Menu/Helpers/LinkStyledComponents";
import type { MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import { useNotifications, useOnlineMembers } from "app/_components/Menu/Hooks";
import { menuAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { MouseEvent } from "react";

interface Props {
  data: MenuTreeNode;
  isNested: boolean;
  locked: boolean;
}

/**
 * A chat with loop_id 12 gives /rooms/12/chat, another room with that id gives /loops/12/posts,
 * and an entry without an id uses its own href.
 */
function addressOf({ loop_id, loop_type, href = "" }: MenuTreeNode["info"]): string {
  // Must come before the check of loop_id, or a chat would get the address of a room's posts.
  if (loop_type === "chat") return `/rooms/${loop_id}/chat`;
  return loop_id ? `/loops/${loop_id}/posts` : href;
}

/** A room, or another place of the app, with its unread count. */
export default function Link({ data: { itemKey, name, parent, info }, isNested, locked }: Props) {
  const dispatch = useAppDispatch();
  // Selects a boolean and not the selected key, so a new selection by itself redraws only the
  // links whose answer changes.
  const isSelected = useAppSelector(({ menu }) => menu.selected === itemKey);
  // Selects the whole object, because useNotifications needs it. A replaced object therefore
  // redraws the link even if its own count stays the same.
  const unreadCounts = useAppSelector(({ notifications }) => notifications.unreadCounts);
  const onlineRooms = useAppSelector((state) => state.onlineMembersReducer.onlineRooms);
  const { loop_id: loopId, loop_type: loopType, link_type: linkType, icon: linkIcon } = info;
  const unread = useNotifications({ itemKey, loopId, unreadCounts });
  const hasOnlineMembers = useOnlineMembers({ loopType, loopId, onlineRooms });
  // Judged by the place of this row alone, since an entry may also stand in a second category.
  const isFavorite = parent === "favoritesSection";
  const starTitle = t(isFavorite ? "remove_from_favorites" : "add_to_favorites");
  const address = addressOf(info);

  function open(event: MouseEvent): void {
    event.stopPropagation();
    if (itemKey === "support") dispatch(openSupportModal());
    ZELTO.appRouter.navigate(address, { trigger: true });
  }

  function toggleFavorite(event: MouseEvent): void {
    event.stopPropagation();
    // Sends the same action for adding and removing; the direction is not part of it.
    dispatch(updateFavorites({ itemKey }));
  }

  // The count appears twice on purpose: the bubble is hidden from screen readers, and the
  // onlyHeard text gives them the number with its meaning. At 0 both are left out.
  return (
    <LinkContainer data-key={itemKey} data-parent={parent} isSelected={isSelected} isNested={isNested} locked={locked}>
      <LeftInnerContrainer
        href={menuAddress(address)}
        title={name}
        aria-current={isSelected ? "page" : undefined}
        onClick={open}
      >
        <IconContainer>
          {hasOnlineMembers && <PresenceBubble className="presenceBubble" />}
          {getLinkIcon({ loopType, linkType, linkIcon })}
          {unread !== 0 && (
            <UnreadBubble className="unreadCountBubble" aria-hidden>
              {unread}
            </UnreadBubble>
          )}
        </IconContainer>
        <Name className="menuLinkName" locked={locked}>
          {name}
        </Name>
        {unread !== 0 && (
          <span className="onlyHeard">
            {unread} {t("highlights_unread")}
          </span>
        )}
      </LeftInnerContrainer>
      <RightInnerContainer>
        <FavoriteIcon
          type="button"
          className="favoriteIcon"
          title={starTitle}
          aria-label={`${starTitle}: ${name}`}
          onClick={toggleFavorite}
        >
          <ElementIcon name="star" family={isFavorite ? "solid" : "regular"} />
        </FavoriteIcon>
      </RightInnerContainer>
    </LinkContainer>
  );
}
