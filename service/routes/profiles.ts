import { allow, memberOf, numberOf, type Request, routes } from "../http.ts";
import { presentEmailSettings, presentPerson } from "../present/people.ts";
import { presentProfile, profileLists } from "../present/profiles.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";

function memberNamed(c: Request): MemberRecord {
  const member = c.get("service").organisation.members.get(numberOf(c, "user"));
  allow(member);
  return member;
}

/** The lists of which a page shows the beginning, by the address that asks for all. */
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

  app.get("/profiles", (c) => {
    const { organisation } = c.get("service");
    memberOf(c);
    const asked = c.req.query("alias")?.toLowerCase();
    const found = [...organisation.members.values()].filter(({ alias }) => alias.toLowerCase() === asked);
    return c.json({ profiles: found.map(presentPerson) });
  });

  for (const [path, names] of Object.entries(wholeLists)) {
    app.get(`/${path}/:user/profiles`, (c) => {
      const { organisation, clock } = c.get("service");
      const lists = profileLists(organisation, memberOf(c), memberNamed(c), clock.now());
      return c.json(Object.fromEntries(names.map((name) => [name, lists[name]])));
    });
  }

  /** A name is written at once: the page waits for the answer. */
  app.put("/member_settings/:user", (c) => {
    const member = memberOf(c);
    const changed = memberNamed(c);
    allow(changed === member || hasLevel(member, "team"));
    const { first_name = changed.first_name, last_name = changed.last_name } = c.get("body");
    changed.first_name = String(first_name);
    changed.last_name = String(last_name);
    changed.display_user_name = `${first_name} ${last_name}`.trim();
    return c.json({});
  });

  for (const path of ["/emails/1/member_settings", "/emails/1/member_settings/0"]) {
    app.get(path, (c) => {
      const { members } = c.get("service").organisation;
      const member = memberOf(c);
      const viewed = members.get(Number(c.req.query("profile_viewed_id"))) ?? member;
      allow(viewed === member || hasLevel(member, "team"));
      return c.json({ email_settings: presentEmailSettings(viewed) });
    });
  }
});
