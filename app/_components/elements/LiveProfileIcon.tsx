import { useOnlinePresence } from "app/graphql/hooks/user/OnlinePresenceContext";
import { memo, useEffect } from "react";
import NewProfileIcon, { type ProfileIconProps } from "./NewProfileIcon";

type Props = Omit<ProfileIconProps, "user"> & { user: ProfileIconProps["user"] & { id: number } };

/** A profile icon whose dot follows the user's presence. It works only below the chat's presence provider. */
const LiveProfileIcon = memo(function LiveProfileIcon({ user, ...others }: Props) {
  const { register, isOnline } = useOnlinePresence(user.id);
  // Asking again costs nothing: the provider listens to each user once.
  useEffect(register);
  return <NewProfileIcon showOnlineStatus user={user} isOnline={isOnline} {...others} />;
});

export default LiveProfileIcon;
