/*
 * Answers the requests of the invitation screen: whether an address is known already, which groups
 * there are, and the sending itself. An invitation is kept as an outbox entry of the kind
 * "invitation", and the search for an address reads the same entries, so the two must agree on
 * kind and to. Sending makes its checks before the first entry is added, so a refused request
 * invites nobody.
 */
import { allow, memberOf, type Request, refuse, routes } from "../http.ts";
import { presentGroup } from "../present/people.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel, roomsAdministeredBy } from "../rights.ts";
import { appSettings } from "./settings.ts";

/**
 * The member who invites. If the organisation allows invitations, every administrator of the app or of a room may
 * invite.
 */
function invitingMember(c: Request): MemberRecord {
  const member = memberOf(c);
  const { organisation, settingsPatch } = c.get("service");
  // The patch is spread last and wins: with invite_tool_active 0 in it nobody can invite, whatever
  // the settings say.
  const isOn = { ...appSettings(c), ...settingsPatch }.invite_tool_active;
  allow(isOn && (hasLevel(member, "team") || roomsAdministeredBy(organisation, member).length > 0));
  return member;
}

/** Finds the member with an address, or an open invitation to it: nobody can be invited twice. */
function findKnown(c: Request, address: string): { user_id: number; status: string } | undefined {
  const { organisation, outbox } = c.get("service");
  const wanted = address.toLowerCase();
  const isHis = ({ email, addresses }: MemberRecord) =>
    [email, ...addresses.map((each) => each.email)].some((each) => each.toLowerCase() === wanted);
  const member = [...organisation.members.values()].find(isHis);
  // Members are looked at before invitations and whatever their status is, so a disabled member is
  // found as "disabled".
  if (member) return { user_id: member.user_id, status: member.status };
  const isInvited = outbox.some(({ kind, to }) => kind === "invitation" && to.toLowerCase() === wanted);
  return isInvited ? { user_id: 0, status: "invited" } : undefined;
}

/** Invitations to the app. */
export const invitations = routes((app) => {
  app.get("/members", (c) => {
    invitingMember(c);
    const address = c.req.query("email") ?? c.req.query("phone_number") ?? refuse(400, "Whom are you looking for?");
    return c.json({ members: findKnown(c, address) ?? {} });
  });

  app.get("/groups", (c) => {
    allow(hasLevel(memberOf(c), "team"));
    return c.json({ groups: [...c.get("service").organisation.groups.values()].map(presentGroup) });
  });

  app.post("/send_invites", (c) => {
    const member = invitingMember(c);
    const { organisation, outbox } = c.get("service");
    const body = c.get("body") as Record<string, unknown[]>;
    const { loops = [], emails = [], groups = [], owners = [], team_admins = [] } = body;
    const { first_names = [], last_names = [] } = body;
    const lists = [first_names, last_names, owners, team_admins];
    // The lists belong together by position: first_names[1] goes with emails[1]. A missing name
    // must therefore be sent as empty text and a missing mark as "0". Rooms and groups are not
    // counted, because they apply to the whole request.
    if (emails.length === 0 || lists.some((list) => list.length !== emails.length)) {
      refuse(400, "The invitations are incomplete.");
    }
    const own = new Set(roomsAdministeredBy(organisation, member));
    // The ids are turned into numbers to match the set. An empty list of rooms passes for everyone
    // who may invite.
    allow(hasLevel(member, "app") || loops.every((id) => own.has(Number(id))));
    allow(groups.length === 0 || hasLevel(member, "team"));
    // Number serves as the test here: "0" becomes 0 and does not count, while a single "1" makes
    // the level "app" necessary.
    allow(!team_admins.some(Number) || hasLevel(member, "app"));
    for (const [index, email] of emails.entries()) {
      // Two empty names join to one space, which trim removes, and a single name loses the space
      // beside it.
      const name = [first_names[index], last_names[index]].join(" ").trim();
      const marks = { owner: Number(owners[index]), team_admin: Number(team_admins[index]) };
      outbox.push({ kind: "invitation", to: String(email), name, loops, groups, ...marks });
    }
    return c.json({});
  });
});
