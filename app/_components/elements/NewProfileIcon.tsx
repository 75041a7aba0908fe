/*
 * Draws a user's avatar in a square box, with an optional presence dot at its lower right corner.
 */
import styled from "app/theme/styled";
import type { ComponentProps } from "react";
import UserAvatar, { type AvatarUser } from "./UserAvatar";

const Wrapper = styled.div({ position: "relative", flex: "none" });

const Dot = styled.span({
  position: "absolute",
  right: -2,
  bottom: -2,
  boxSizing: "content-box",
  border: "2px solid #fff",
  borderRadius: "50%",
});

export interface ProfileIconProps extends ComponentProps<"div"> {
  user: AvatarUser;
  size?: number;
  showOnlineStatus?: boolean;
  isOnline?: boolean;
}

export default function NewProfileIcon(props: ProfileIconProps) {
  // `style` is taken out and merged after the size, so a caller's own width or height wins.
  const { user, size = 40, showOnlineStatus = false, isOnline, style, ...others } = props;
  // At the default size of 40 the dot is 10 pixels, or 14 with its border.
  const dot = size / 4;
  return (
    <Wrapper style={{ width: size, height: size, ...style }} {...others}>
      <UserAvatar user={user} size={size} />
      {showOnlineStatus && <Dot style={{ width: dot, height: dot, background: isOnline ? "#27c527" : "#a2a0a0" }} />}
    </Wrapper>
  );
}
