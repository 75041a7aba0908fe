/*
 * Shows one room's members and, to a room admin, a way to add more. The outer component holds both
 * the room query and the adding request, so a running or failed addition shows around the list
 * while the inner part deals only with choosing people. That inner part switches between a link
 * and a search field, and hands the chosen people up through `add`, whose true or false answer
 * decides whether the choice is cleared or the field opens again.
 */
import { AsyncSearchAutoComplete } from "app/_components/AutoComplete";
import ErrorBanner from "app/_components/elements/Error";
import NewLoader from "app/_components/elements/NewLoader";
import { NewButton } from "app/_components/FormElements";
import { t } from "app/_helpers/translator";
import { useAddMembersToRoom, useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import { SearchEntityType } from "app/types";
import type { SearchEntity } from "app/types/lookup";
import { type MouseEvent, useMemo, useState } from "react";
import { tellOpenName } from "../../Pickers/shared/openName";
import RoomMember from "./RoomMember";

const Column = styled.div({
  position: "relative",
  display: "grid",
  gap: "var(--space-3)",
  width: "20rem",
  maxWidth: "100%",
});

const List = styled.ul({
  maxHeight: "16rem",
  margin: 0,
  padding: "var(--space-1) 0",
  overflowY: "auto",
  borderRadius: "var(--radius)",
  background: "#f3f3f3",
  listStyle: "none",
});

const AddLink = styled.button({
  justifySelf: "center",
  minHeight: "var(--control-height)",
  border: 0,
  background: "none",
  color: "var(--theme-ink-a)",
  cursor: "pointer",
  ":hover": { textDecoration: "underline" },
  ":disabled": { opacity: 0.5, cursor: "default", textDecoration: "none" },
});

interface Props {
  roomId: number;
  isRoomAdmin: boolean;
}

export default function RoomMembersModalBody({ roomId, isRoomAdmin }: Props) {
  const { loading, error, data: room } = useRoom({ roomId });
  // Held here and not in `AddMembers`, because its `loading` also dims the list and its `error` is
  // drawn above it.
  const adding = useAddMembersToRoom({ roomId });
  return (
    <Column>
      {error && <ErrorBanner>Error Ocurred while loading members</ErrorBanner>}
      {adding.error && <ErrorBanner>Error Ocurred when assigning members</ErrorBanner>}
      {loading && <NewLoader isRelative style={{ justifySelf: "center" }} />}
      {room && room.members.length > 0 && (
        <List style={{ opacity: adding.loading ? 0.5 : 1 }}>
          {room.members.map((member) => (
            <RoomMember key={member.id} {...{ member, roomId, isRoomAdmin }} />
          ))}
        </List>
      )}
      {adding.loading && <NewLoader size={50} />}
      {room && isRoomAdmin && (
        <AddMembers members={room.members} add={adding.addMembersToRoom} isAdding={adding.loading} />
      )}
    </Column>
  );
}

interface AddProps {
  /** The room's members, who are not offered again. */
  members: { id: number }[];
  /** Tells whether the people were added. */
  add: (people: SearchEntity[]) => Promise<boolean>;
  isAdding: boolean;
}

function AddMembers({ members, add, isAdding }: AddProps) {
  const [showAddMembers, setShowAddMembers] = useState(false);
  // Kept here because the search field is unmounted whenever the link is shown: the choice has to
  // outlast that.
  const [users, setUsers] = useState<SearchEntity[]>([]);
  // These ids go to the search as its suppression list, and are worked out again only when
  // `members` is a new array.
  const suppressionList = useMemo(() => members.map(({ id }) => id), [members]);
  // This return has to stay below the hooks, since React needs the same hooks to run in each
  // render, whether the link or the field is drawn.
  if (!showAddMembers) {
    return (
      <AddLink type="button" disabled={isAdding} onClick={() => setShowAddMembers(true)}>
        + Add Members
      </AddLink>
    );
  }
  const addUsers = async ({ currentTarget }: MouseEvent<HTMLElement>) => {
    // A truthy answer ends the click with the field open and the choice kept. `currentTarget` has
    // to be read before the await, as it is set only while the event is being handled.
    if (tellOpenName(currentTarget.parentElement)) return;
    // Closing first leaves just the link, disabled by `isAdding`, so the same people cannot be
    // sent twice while the request runs.
    setShowAddMembers(false);
    // People whom the service refused are still chosen.
    if (await add(users)) setUsers([]);
    else setShowAddMembers(true);
  };
  return (
    <>
      <AsyncSearchAutoComplete
        type={SearchEntityType.user}
        multiple
        autoFocus
        suppressionList={suppressionList}
        state={users}
        onStateChange={setUsers}
      />
      <NewButton disabled={users.length === 0} onClick={addUsers}>
        {t("add_members")}
      </NewButton>
    </>
  );
}
