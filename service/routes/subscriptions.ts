/*
 * Shows what a member follows and lets them follow or leave other members and hashtags. The GET
 * route gathers saved searches, rooms with their folders, and people into one answer and changes
 * nothing. The other routes change the sets in the member's subscriptions in place, so a later
 * read sees the change at once.
 */
import type { Subscriptions } from "../../app/types/inbox.ts";
import { allow, memberOf, numberOf, routes } from "../http.ts";
import { foldersOf } from "../organisation.ts";
import { presentPeople } from "../present/people.ts";
import { isSubscribedTo } from "../present/rooms.ts";
import { roomsOf } from "../rights.ts";

/**
 * The member's subscriptions. Those of rooms and folders are changed in `rooms`, those of saved searches in `search`.
 */
export const subscriptions = routes((app) => {
  app.get("/subscribed", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const { members, folders } = member.subscriptions;
    const subscribed: Subscriptions = {
      saved_searches: [...organisation.savedSearches.values()]
        .filter((search) => search.user_id === member.user_id)
        .map(({ search_id, name, params, subscribed }) => ({ search_id, name, params, subscribed })),
      loops: roomsOf(organisation, member).map((room) => {
        // isSubscribedTo works out the room's state from these folders, while each folder is
        // looked up in the member's own set.
        const own = foldersOf(organisation, room);
        return {
          loop_id: room.loop_id,
          name: room.name,
          visibility: room.visibility,
          loop_icon: room.loop_icon,
          loop_subscribed: isSubscribedTo(member, own) ? 1 : 0,
          folders: own.map(({ folder_id, name }) => ({
            folder_id,
            name,
            folder_subscribed: folders.has(folder_id) ? 1 : 0,
          })),
        };
      }),
      members: presentPeople(organisation, members),
    };
    return c.json({ subscribed });
  });

  // Following and leaving need the same checks, so each address has one handler for both methods.
  // Repeating a request does no harm: a Set holds a value once, and deleting an absent one has no
  // effect.
  for (const method of ["POST", "DELETE"]) {
    app.on(method, "/members/:user/subscribed/0", (c) => {
      const { members } = c.get("service").organisation;
      const followed = memberOf(c).subscriptions.members;
      const user_id = numberOf(c, "user");
      // The id has to belong to an existing member, for leaving as well as for following.
      allow(members.has(user_id));
      if (method === "POST") followed.add(user_id);
      else followed.delete(user_id);
      return c.json({});
    });

    app.on(method, "/subscribed/:user", (c) => {
      const { user_id, subscriptions } = memberOf(c);
      const hashtag = c.req.query("hash_tag");
      // Members can change just their own hashtags, so the id in the path must be theirs. A
      // missing or empty hash_tag is refused as well.
      allow(numberOf(c, "user") === user_id && hashtag);
      if (method === "POST") subscriptions.hashtags.add(hashtag);
      else subscriptions.hashtags.delete(hashtag);
      return c.json({});
    });
  }
});
