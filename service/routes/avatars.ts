/*
 * Stores an uploaded photo for a member and replies with its new address, provided that members
 * change their own or have the team level.
 */
import { allow, memberOf, numberOf, routes } from "../http.ts";
import { hasLevel } from "../rights.ts";
import { keepFile } from "../uploads.ts";

/** A member's photo. Administrators change other things at the same address. */
export const avatars = routes((app) => {
  app.post("/members/:user", (c, next) => {
    const { user_avatar_src: photo } = c.get("body");
    // Without a file the request passes on to the next handler for this address.
    if (!(photo instanceof File)) return next();
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const changed = organisation.members.get(numberOf(c, "user"));
    allow(changed && (changed === member || hasLevel(member, "team")));
    changed.user_avatar_src = keepFile(organisation, `pics/members/${changed.user_id}-${clock.now()}.png`, photo);
    return c.json({ thumbnail_url: changed.user_avatar_src });
  });
});
