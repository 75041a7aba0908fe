/*
 * Draws one member as a row and gives the room's administrators a button to remove that member.
 * Each row calls `useRemoveMemberFromRoom` itself, and the `loading` and `error` it gets back
 * drive the fading, the loader and the banner. The row never takes itself away after a removal;
 * that is up to whoever draws the list.
 */
import ErrorBanner from "app/_components/elements/Error";
import Icon from "app/_components/elements/Icon";
import NewLoader from "app/_components/elements/NewLoader";
import NewProfileIcon from "app/_components/elements/NewProfileIcon";
import Badge from "app/_components/FormElements/Badge";
import { t } from "app/_helpers/translator";
import { useRemoveMemberFromRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import type { RoomMember as Member } from "app/types/chat";

/**
 * The relative position makes the row the frame that the `Failure` layer fills.
 */
const Row = styled.li({
  position: "relative",
  display: "flex",
  alignItems: "center",
  gap: "var(--space-2)",
  padding: "var(--space-1) var(--space-2)",
});

/**
 * Opacity affects everything inside an element, so the loader stands outside this one to stay
 * clear. `minWidth: 0` lets a long name shrink to an ellipsis and not push the button out.
 */
const Content = styled.div<{ $faded: boolean }>(
  { display: "flex", flex: 1, alignItems: "center", gap: "var(--space-2)", minWidth: 0 },
  ({ $faded }) => $faded && { opacity: 0.5 },
);

const Name = styled.span({ flex: 1, overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" });

/**
 * The disc measures 20px and `::after` adds 10px on each side, which makes 40 by 40px to press.
 * Keyboard focus also shows the button, without any pointer on the row.
 */
const Remove = styled.button({
  position: "relative",
  flex: "none",
  width: 20,
  height: 20,
  padding: 0,
  border: 0,
  borderRadius: "50%",
  background: "#d82b27",
  color: "#fff",
  fontSize: 12,
  lineHeight: 1,
  cursor: "pointer",
  // Room for a finger, without a larger disc.
  "::after": { content: '""', position: "absolute", inset: -10 },
  // With a mouse the button shows only on the row under the pointer, on touch screens always.
  "@media (hover: hover)": { "li:not(:hover) &:not(:focus-visible)": { opacity: 0 } },
});

/** A layer over the row, which stays when its banner has faded: the row can be pressed through it. */
const Failure = styled.div({
  position: "absolute",
  inset: 0,
  display: "grid",
  placeItems: "center",
  pointerEvents: "none",
});

interface Props {
  member: Member;
  roomId: number;
  /**
   * Concerns the person looking at the list; `member.isAdmin` only picks the badge.
   */
  isRoomAdmin: boolean;
}

export default function RoomMember({ member, roomId, isRoomAdmin }: Props) {
  // During a removal the button is made invisible and not taken out: it cannot be pressed twice,
  // and its space stays, so the row does not shift.
  const { removeMemberFromRoom, loading, error } = useRemoveMemberFromRoom({ roomId });
  const { displayName, isAdmin, id } = member;
  const remove = t("remove");
  return (
    <Row>
      <Content $faded={loading}>
        <NewProfileIcon user={member} size={40} />
        <Name>{displayName}</Name>
        <Badge styles={isAdmin ? { color: "var(--theme-ink-a)" } : { borderColor: "#8c8e91", color: "#8c8e91" }}>
          {isAdmin ? "Admin" : "Member"}
        </Badge>
      </Content>
      {isRoomAdmin && (
        <Remove
          type="button"
          title={remove}
          aria-label={`${remove} ${displayName}`}
          style={{ visibility: loading ? "hidden" : undefined }}
          onClick={() => removeMemberFromRoom(id)}
        >
          <Icon name="xmark" />
        </Remove>
      )}
      {loading && <NewLoader size={30} />}
      {error && (
        <Failure>
          <ErrorBanner fadeOutTimeout={3000}>Error ocurred</ErrorBanner>
        </Failure>
      )}
    </Row>
  );
}
