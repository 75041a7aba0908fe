/*
 * Draws a member's picture as a button that opens their profile, with a dot for their presence.
 * The presence comes in as a prop, the list of online members, and is looked up there on each
 * draw.
 */
import { userAvatarElement } from "app/_helpers/y/people";
import type { OnlineMembersState } from "app/_reducers/onlineMembersReducer";
import styled from "app/theme/styled";
import { memo } from "react";

interface Props {
  userInfo: { user_id: number | string; user_avatar_src?: string; display_user_name: string };
  onlineMembers: OnlineMembersState;
  className?: string;
}

const Box = styled.button({
  position: "relative",
  flex: "none",
  padding: 0,
  border: 0,
  borderRadius: "50%",
  background: "none",
  cursor: "pointer",
});

/**
 * The offsets are fixed to suit the picture of 40 by 40 pixels below, so a change of that size
 * must move the dot too. Grey is the default, and the `online` class turns it green.
 */
const Dot = styled.span({
  position: "absolute",
  top: 28,
  left: 30,
  width: 10,
  height: 10,
  border: "1px solid #fff",
  borderRadius: "50%",
  background: "#a2a0a0",
  "&.online": { background: "#27c527" },
});

export const PresenceIndicator = ({ online }: { online: boolean }) => (
  <Dot className={`profilePresenceIndicator ${online ? "online" : ""}`} />
);

/** A member's picture, which leads to their page. The dot says whether they are online, as told by the socket. */
const ProfileIcon = memo(function ProfileIcon({ userInfo, onlineMembers, className = "messageMemberIcon" }: Props) {
  // `memo` compares props by identity, so a change of presence shows only if `onlineMembers`
  // arrives as a new object.
  const { user_id, user_avatar_src, display_user_name } = userInfo;
  return (
    <Box
      type="button"
      className={className}
      aria-label={display_user_name}
      onClick={() => ZELTO.appRouter.navigate(`/members/${user_id}/profiles`, { trigger: true })}
    >
      {userAvatarElement({ user_avatar_src, display_user_name }, 40, 40, "selectResultImg")}
      <PresenceIndicator online={onlineMembers.members.some((member) => member.user_id === user_id)} />
    </Box>
  );
});

export default ProfileIcon;
