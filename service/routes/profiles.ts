/*
 * Serves members' profiles, finds members by alias, gives whole lists for a profile page and
 * changes names. `memberNamed` finds the member in the address, while `memberOf` gives the one who
 * asks, on whom the view of a profile also depends.
 */
import { allow, memberOf, routes } from "../http.ts";
import { presentPerson } from "../present/people.ts";
import { presentProfile, profileLists } from "../present/profiles.ts";
import { hasLevel } from "../rights.ts";
import { memberNamed } from "./memberAdministration.ts";

/** The lists of which a member's page shows only the beginning, by the address of the whole list. */
const wholeLists = {
  events: ["events_attended"],
  training_badges: ["training_badges"],
  shared_loops: ["shared_loops", "public_loops"],
  skill_badges: ["skills"],
} as const;

export const profiles = routes((app) => {
  app.get("/members/:user/profiles", (c) => {
    const { organisation, clock } = c.get("service");
    const t = clock.now();
    return c.json({ t, profiles: [presentProfile(organisation, memberOf(c), memberNamed(c), t)] });
  });

  app.get("/members/:user", (c) => {
    memberOf(c);
    return c.json({ members: [presentPerson(memberNamed(c))] });
  });

  app.get("/profiles", (c) => {
    const { organisation } = c.get("service");
    memberOf(c);
    const asked = c.req.query("alias")?.toLowerCase();
    // Both sides are in lower case, so "JDoe" finds "jdoe". Without an alias in the query nothing
    // matches, and the answer is an empty list.
    const found = [...organisation.members.values()].filter(({ alias }) => alias.toLowerCase() === asked);
    return c.json({ profiles: found.map(presentPerson) });
  });

  // One address can give several lists: `/shared_loops/7/profiles` answers with `shared_loops` and
  // `public_loops`.
  for (const [path, names] of Object.entries(wholeLists)) {
    app.get(`/${path}/:user/profiles`, (c) => {
      const { organisation, clock } = c.get("service");
      const lists = profileLists(organisation, memberOf(c), memberNamed(c), clock.now());
      return c.json(Object.fromEntries(names.map((name) => [name, lists[name]])));
    });
  }

  /** Changes a member's name. */
  app.put("/member_settings/:user", (c) => {
    const member = memberOf(c);
    const changed = memberNamed(c);
    // This compares the records themselves and not their ids, so both functions must hand out the
    // same stored object.
    allow(changed === member || hasLevel(member, "team"));
    // The defaults apply only to fields that were not sent; an empty string replaces the name.
    const { first_name = changed.first_name, last_name = changed.last_name } = c.get("body");
    changed.first_name = String(first_name);
    changed.last_name = String(last_name);
    // With an empty first name and "Lee", the trim turns " Lee" into "Lee".
    changed.display_user_name = `${first_name} ${last_name}`.trim();
    return c.json({});
  });
});
