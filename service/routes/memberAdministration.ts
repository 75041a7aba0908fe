import { allow, memberOf, numberOf, type Request, refuse, routes, tell } from "../http.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";
import { keepFile } from "../uploads.ts";

export function memberNamed(c: Request): MemberRecord {
  const member = c.get("service").organisation.members.get(numberOf(c, "user"));
  allow(member);
  return member;
}

function administered(c: Request): MemberRecord {
  allow(hasLevel(memberOf(c), "team"));
  return memberNamed(c);
}

/** The member whose picture is changed. Members may change their own, administrators everybody's. */
function picturedMember(c: Request): MemberRecord {
  const member = memberNamed(c);
  allow(member === memberOf(c) || hasLevel(memberOf(c), "team"));
  return member;
}

/** The levels that can be given and taken away, each with the level that is needed for that. */
const givers = { team_admin: ["team", "app"], app_admin: ["app", "super"] } as const;

/** Each level is given and taken away on its own: a member of level "app" keeps it, whatever happens to "team". */
function changeLevel(c: Request, right: keyof typeof givers): void {
  const [level, giver] = givers[right];
  allow(hasLevel(memberOf(c), giver));
  const member = memberNamed(c);
  allow(member.admin_level !== "super");
  const before = member.admin_level;
  const isGiven = Number(c.get("body")[right]) === 1;
  if (isGiven && !hasLevel(member, level)) member.admin_level = level;
  if (!isGiven && member.admin_level === level) member.admin_level = "none";
  if (member.admin_level !== before) tell(c, member, "userSettingsUpdated");
}

/** Marks a member as external or internal. The group for external members changes with it. */
function setExternal({ groups }: Organisation, member: MemberRecord, isExternal: boolean): void {
  member.external_user = isExternal ? 1 : 0;
  const group = [...groups.values()].find(({ group_name, system_group }) => system_group && group_name === "external");
  if (group && isExternal) member.groups.add(group.group_id);
  else if (group) member.groups.delete(group.group_id);
}

const letters = { resend_welcome_email: "welcome", send_password_reset_email: "password reset" };

/** Changes to a member that are made on the member's page. */
export const memberAdministration = routes((app) => {
  app.put("/profiles/:user", (c) => {
    const { member_data, team_admin, app_admin } = c.get("body");
    if (team_admin !== undefined) changeLevel(c, "team_admin");
    if (app_admin !== undefined) changeLevel(c, "app_admin");
    if (member_data !== undefined) picturedMember(c).member_bg = String(JSON.parse(String(member_data)).member_bg);
    return c.json({});
  });

  app.put("/members/:user", (c) => {
    if (c.get("body").status !== "active") refuse(400, "A member cannot become that.");
    administered(c).status = "active";
    return c.json({});
  });

  app.delete("/members/:user", (c) => {
    const member = administered(c);
    member.status = "disabled";
    c.get("service").sessions.endAllOf(member);
    return c.json({});
  });

  /** Changes the member's picture, marks them as external, or sends them an e-mail. */
  app.post("/members/:user", (c) => {
    const { user_avatar_src, external_user, ...asked } = c.get("body");
    if (user_avatar_src instanceof File) {
      const member = picturedMember(c);
      const { organisation, clock } = c.get("service");
      // Each picture gets a new address, because browsers cache the old one.
      const path = `pics/members/${member.user_id}-${clock.now()}-${user_avatar_src.name}`;
      member.user_avatar_src = keepFile(organisation, path, user_avatar_src);
      return c.json({ thumbnail_url: member.user_avatar_src });
    }
    const member = administered(c);
    const { organisation, outbox } = c.get("service");
    if (external_user !== undefined) setExternal(organisation, member, Number(external_user) === 1);
    for (const [name, kind] of Object.entries(letters)) {
      if (Number(asked[name])) outbox.push({ kind, to: member.email });
    }
    return c.json({});
  });

  app.delete("/sessions/:user", (c) => {
    c.get("service").sessions.endAllOf(administered(c));
    return c.json({});
  });

  for (const method of ["POST", "DELETE"]) {
    app.on(method, "/members/:user/groups/:group", (c) => {
      const member = administered(c);
      const group = c.get("service").organisation.groups.get(numberOf(c, "group"));
      // Only the directory can change its own groups.
      allow(group && !group.external_managed && !group.system_group);
      if (method === "POST") member.groups.add(group.group_id);
      else member.groups.delete(group.group_id);
      return c.json({});
    });
  }
});
