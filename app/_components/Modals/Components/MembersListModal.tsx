/*
 * Lists the members held in the store's `chatMembers` state and lets them be paged, removed and
 * added. The components pass no results to one another: they dispatch an action, and the new list
 * and the loading flags come back through selectors. Mounting requests nothing; more members are
 * asked for on scrolling. The room's id is handed down only for an administrator, so one value
 * both unlocks the controls and tells the actions which room to change.
 */
import { addMembers, getMoreMembers, removeMember } from "app/_actions/chatMembersActions";
import { hideModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import ProfileIcon from "app/_components/elements/ProfileIcon";
import Button from "app/_components/FormElements/Button";
import UserSelect from "app/_components/Pickers/Async/UserSelect";
import { usePrevious } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import type { ChatMember } from "app/_reducers/chatMembersReducer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { type MouseEvent, type UIEvent, useEffect, useState } from "react";
import { tellOpenName } from "../../Pickers/shared/openName";
import ModalWrapper from "../ModalWrapper";
import "app/_css/client-main/modals.css";

/**
 * The members of a room of the older chat. The room's administrators add and remove members. No screen opens this
 * dialog; plug-ins do, through the store.
 */
export default function MembersListModal() {
  const dispatch = useAppDispatch();
  const { room_id, members, loading, fetchMoreLoader } = useAppSelector((state) => state.chatMembers);
  // Null for everyone else, which hides the remove buttons and the add form alike.
  const administeredRoom = useIsAdministrator(room_id) ? room_id : null;

  // With a scrollHeight of 1000 and a clientHeight of 400, a scrollTop of 599 counts as the end,
  // since 599 + 400 reaches 999.
  function loadMoreAtEnd({ currentTarget: list }: UIEvent): void {
    // Zoomed pages scroll to fractions of a pixel.
    const isAtEnd = list.scrollTop + list.clientHeight >= list.scrollHeight - 1;
    // The call passes how many members are already loaded, 40 if the list holds 40. Scroll events
    // come in bursts, and the flag keeps them from asking again while a request runs.
    if (isAtEnd && !fetchMoreLoader && room_id) dispatch(getMoreMembers(room_id, members.length));
  }

  return (
    <ModalWrapper title={t("members")} showButton={false}>
      <div className="membersListModal">
        <ul className="membersListModalScroll" onScroll={loadMoreAtEnd}>
          <Loader loading={loading} width={80}>
            {members.map((member) => (
              <Member key={member.user_id} {...{ member, administeredRoom }} />
            ))}
          </Loader>
        </ul>
        {administeredRoom && (
          <div className="membersListModalAdd">
            <AddMembers roomId={administeredRoom} members={members} />
          </div>
        )}
      </div>
    </ModalWrapper>
  );
}

/** Decided when the dialog opens: members who lose the right meanwhile are refused by the service. */
function useIsAdministrator(roomId: number | null): boolean {
  // A super administrator qualifies in any room. Others need `is_admin` on the room's entry in
  // `ZELTO.loops`, and a room without an entry there gives false.
  const isSuper = useAppSelector(({ userSettings }) => userSettings.admin_level === "super");
  // The initialiser runs once per mount, so if `roomId` is null at that moment the answer stays
  // false, even when a room arrives later.
  const [isAdministrator] = useState(
    () => roomId !== null && (isSuper || Boolean(ZELTO.loops.get(roomId)?.get("is_admin"))),
  );
  return isAdministrator;
}

interface MemberProps {
  member: ChatMember;
  /** The room, if the signed-in member may remove others from it. */
  administeredRoom: number | null;
}

function Member({ member, administeredRoom }: MemberProps) {
  const dispatch = useAppDispatch();
  const onlineMembers = useAppSelector((state) => state.onlineMembersReducer);
  const { user_id, display_user_name, is_admin } = member;

  function openProfile(): void {
    ZELTO.appRouter.navigate(`/members/${user_id}/profiles`, { trigger: true });
    dispatch(hideModal());
    ZELTO.clientView.$postListLoading.hide();
  }

  return (
    <li className="membersListModalItem">
      <ProfileIcon className="membersListItemAvatar" userInfo={member} onlineMembers={onlineMembers} />
      <button type="button" className="membersListItemUsername" onClick={openProfile}>
        {display_user_name}
      </button>
      {administeredRoom && (
        <RemoveBadge name={display_user_name} remove={() => dispatch(removeMember(user_id, administeredRoom))} />
      )}
      <span className={`membersListItemBadge ${is_admin ? "admin" : ""}`.trim()}>
        {t(is_admin ? "admin" : "member")}
      </span>
    </li>
  );
}

/** Removes a member. During a removal all these buttons are replaced by loaders. */
function RemoveBadge({ name, remove }: { name: string; remove: () => void }) {
  // `itemLoading` is one flag for the whole list, not one per member, so no second removal can be
  // started from here while one is under way.
  const isRemoving = useAppSelector((state) => state.chatMembers.itemLoading);
  const label = t("remove");
  if (isRemoving) return <Icon name="spinner fa-pulse" />;
  return (
    <button type="button" className="membersListItemBadge remove" aria-label={`${label} ${name}`} onClick={remove}>
      {label}
    </button>
  );
}

/**
 * Begins as a link, unfolds into a picker with a button, and folds up again by itself when an
 * addition ends.
 */
function AddMembers({ roomId, members }: { roomId: number; members: ChatMember[] }) {
  const dispatch = useAppDispatch();
  const isAdding = useAppSelector((state) => state.chatMembers.addLoading);
  const wasAdding = usePrevious(isAdding);
  const [isOpen, setIsOpen] = useState(false);
  // The ids live here and not in the picker, so they outlast it when it is folded away.
  const [chosen, setChosen] = useState<number[]>([]);

  useEffect(() => {
    // Acts only on the step from adding to not adding. The flag tells that the request is over,
    // not how it went, so the outcome plays no part here.
    if (!wasAdding || isAdding) return;
    setIsOpen(false);
    // Ids left over would be sent by a press in the reopened picker before anyone new had been
    // picked.
    setChosen([]);
  }, [wasAdding, isAdding]);

  if (!isOpen) {
    return (
      <button type="button" className="linkButton" onClick={() => setIsOpen(true)}>
        {t("add_members_plus")}
      </button>
    );
  }
  const submit = ({ currentTarget }: MouseEvent<HTMLElement>) => {
    // A truthy answer from `tellOpenName` ends the press before anything is sent.
    if (tellOpenName(currentTarget.parentElement)) return;
    // A second press during a request does nothing, nor does a press with nobody chosen.
    if (!isAdding && chosen.length > 0) dispatch(addMembers(chosen, roomId));
  };
  return (
    <>
      <UserSelect
        multiple
        style={{ maxWidth: 380 }}
        suppressionList={members.map(({ user_id }) => String(user_id))}
        onChange={(people) => setChosen(people.map(({ user_id }) => user_id))}
      />
      <Button type="button" showLoader={isAdding} onClick={submit}>
        {t("add_members")}
      </Button>
    </>
  );
}
