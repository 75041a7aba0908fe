/*
 * Compares the owner of a page with the signed-in member and sums up what that member may see and
 * change there.
 */
import { looselyEqual } from "app/_helpers/looselyEqual";
import { isOutsideMember, userSettingsUtils } from "app/_helpers/userSettingsUtils";
import type { Profile } from "app/types/posts";

/** The rights of the signed-in member on somebody's page. */
export function viewerOf({ user_id }: Pick<Profile, "user_id">) {
  // Read anew at each call, so a result does not follow later changes in the store.
  const { userSettings } = ZELTO.store.getState();
  const isSelf = looselyEqual(user_id, userSettings.user_id);
  const isTeamAdmin = userSettingsUtils.isTeamAdmin();
  return {
    isSelf,
    isTeamAdmin,
    isAppAdmin: userSettingsUtils.isAppAdmin(),
    isSuperAdmin: userSettingsUtils.isSuperAdmin(),
    isOutside: isOutsideMember(userSettings),
    mayChange: isSelf || isTeamAdmin,
  };
}

export type Viewer = ReturnType<typeof viewerOf>;
