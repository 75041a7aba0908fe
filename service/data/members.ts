/*
 * Builds the member records that the service starts with: hand-written people with special traits,
 * followed by a generated crowd. Both kinds go through one function that fills in a complete
 * record and lets the caller override parts of it. Ids tie the data together, since address ids
 * and profile post ids are worked out from the user id, and other data refers to members by
 * number. Each call builds new records with their own sets and settings, so changing one member
 * leaves the others alone.
 */
import type { NotificationSettings } from "../../app/types/inbox.ts";
import type { MemberRecord } from "../records.ts";
import { pick, range } from "./range.ts";

/**
 * A function and not a constant, so that each kind of notification gets its own object. With a
 * shared one, switching off push for likes would switch it off for chat too.
 */
const everyWay = () => ({ push: 1, email: 1 }) as const;

const notificationSettings = (): NotificationSettings => ({
  global_email: 1,
  global_push: 1,
  subscribed_search: everyWay(),
  subscribed_members: everyWay(),
  subscribed_posts: everyWay(),
  subscribed_loops_folders: everyWay(),
  added_to_loop: everyWay(),
  mentions: everyWay(),
  likes: everyWay(),
  chat: everyWay(),
  inactiveChatMsg: 5,
});

/**
 * Overrides are spread last and replace whole fields: passing groups drops the default group 1
 * unless it is listed again. The e-mail address is taken out first because it also fills the
 * address list and the corporate address.
 */
export function member(
  user_id: number,
  name: string,
  alias: string,
  { email = `${alias}@acme.test`, ...more }: Partial<MemberRecord> = {},
): MemberRecord {
  // The first space divides the name: "Peter Plain" gives "Peter" and "Plain", and further words
  // all go to the last name. A name of one space gives two empty parts.
  const [first_name = "", ...others] = name.split(" ");
  // Leaves room for more addresses per member: member 5 starts at 51 and may go on to 59 before
  // member 6 begins at 61.
  const email_id = user_id * 10 + 1;
  return {
    user_id,
    first_name,
    last_name: others.join(" "),
    display_user_name: name,
    alias,
    email,
    password: "test",
    admin_level: "none",
    external_user: 0,
    status: "active",
    user_avatar_src: `pics/members/${user_id}.png`,
    member_bg: "",
    groups: new Set([1]),
    provider: "local",
    language: "en-US",
    client_settings: { tutorials: { w1: 1 } },
    profile_post_id: 10_000 + user_id,
    skills: [],
    managed: new Set(),
    direct_reports: new Set(),
    home_feed: new Set(),
    subscriptions: { folders: new Set(), members: new Set(), hashtags: new Set() },
    menu: { favorites: [], expand: {}, rooms: new Set() },
    addresses: [{ email_id, email, valid: 1 }],
    email_corporate: email,
    show_on_profile: new Set([email_id]),
    notification_settings: notificationSettings(),
    ...more,
  };
}

const noPicture = { user_avatar_src: "" };

/**
 * The address list replaces the default one, so 51 has to be repeated here: it is the id that
 * show_on_profile still holds. The folder ids follow the room builder's rule, so 1203 is the third
 * folder of room 12.
 */
const peter = (): MemberRecord =>
  member(5, "Peter Plain", "peter", {
    groups: new Set([1, 4]),
    member_bg: "pics/banners/peter.png",
    skills: ["First aid", "Forklift license", "Milling"],
    subscriptions: {
      folders: new Set([101, 102, 1201, 1203, 1301]),
      members: new Set([12]),
      hashtags: new Set(["budget"]),
    },
    menu: { favorites: ["l12"], expand: {}, rooms: new Set() },
    addresses: [
      { email_id: 51, email: "peter@acme.test", valid: 1 },
      { email_id: 52, email: "peter@home.test", valid: 1 },
      { email_id: 53, email: "new@home.test", valid: 0 },
    ],
  });

/**
 * The ids are written out because rooms, profiles and other members refer to them. Max, for one,
 * has 7, 8 and 101 to 168 as direct reports.
 */
const named = (): MemberRecord[] => [
  member(1, "Sue Perry", "sue", { admin_level: "super" }),
  member(2, "Alan Appleby", "alan", { admin_level: "app" }),
  member(3, "Tina Tamm", "tina", { admin_level: "team" }),
  member(4, "Rosa Roem", "rosa", { groups: new Set([1, 3]) }),
  peter(),
  member(6, "Max Mohr", "max", { managed: new Set([5, 7]), direct_reports: new Set([7, 8, ...range(101, 168)]) }),
  member(7, "John Doe", "jdoe", { groups: new Set([1, 3]) }),
  member(8, "Lena Lind", "lena"),
  member(9, "Jane Roe", "jane", { password: "pw%41" }),
  // Nina is new and has not seen the guided tour yet.
  member(10, "Nina New", "nina", { ...noPicture, client_settings: {} }),
  member(11, "Eve Outer", "eve", { external_user: 1, groups: new Set([5]) }),
  member(12, "Ann Lee", "ann", { groups: new Set([1, 2, 3]), skills: ["Negotiation", "Spanish"] }),
  member(13, "Dora Gone", "dora", { status: "disabled" }),
  member(14, "Anna Berg", "anna", { groups: new Set([1, 2]) }),
  // Names as people typed them. They are plain text: nothing in them is markup, and nothing was encoded.
  member(15, `O'Neil "Al" &#34;x`, "oneil", noPicture),
  member(16, "<img src=x onerror=alert(1)>", "imgname", noPicture),
  member(17, "jane smith", "jsmith", noPicture),
  member(18, "Jane Doe", "janedoe", { ...noPicture, groups: new Set([1, 2]) }),
  member(19, "Sam Saml", "saml", { provider: "saml20sp", webViewCapable: true }),
  member(20, "Gus Gogh", "gus", { provider: "googleoauth2" }),
  member(21, " ", "ghost", noPicture),
  member(22, "Hannah Cole", "hannah"),
  member(40, "Kim Forty", "kim"),
];

// No pair of these names contains "an": the look-up of "an" must find only the few members named above.
const firstNames =
  "Ida Otto Emil Freya Hugo Iris Jonas Klara Leo Mila Noah Olga Paul Ruth Simon Thea Victor Wilma Yusuf Zoe".split(" ");
const lastNames =
  "Becker Costa Dubois Eriksen Fischer Garcia Holm Ito Jensen Keller Lopez Moreau Novak Olsen Petrov Quist Rossi Silva Torres Weber".split(
    " ",
  );

/** Enough colleagues to fill every list: each pair of names occurs once, and every second member has a picture. */
const generated = (): MemberRecord[] =>
  range(101, 400).map((user_id, index) => {
    const first = pick(firstNames, index);
    // The shift grows by one after each round of first names. Index 0 gives Ida Becker and index
    // 20 gives Ida Costa. Without it, the 20 pairs of the first round would simply repeat.
    const last = pick(lastNames, index + Math.floor(index / firstNames.length));
    const groups = new Set([1, 7 + (index % 35)]);
    // Index 9 is member 110, who also gets group 3, the second entry of the list.
    if (index % 9 === 0) groups.add(pick([2, 3, 4, 6], index / 9));
    return member(user_id, `${first} ${last}`, `m${user_id}`, { groups, ...(user_id % 2 ? {} : noPicture) });
  });

/** Makes a member an employee of a partner company, as Eve is. */
function makeExternal(member: MemberRecord | undefined): void {
  if (!member) return;
  member.external_user = 1;
  // Replaces the set, so the member also leaves group 1 and the group given by number.
  member.groups = new Set([5]);
}

export function createMembers(): MemberRecord[] {
  const members = [...named(), ...generated()];
  // The last record is member 400, whom the rooms list as an outsider by number. It must stay
  // last, or somebody else becomes external.
  makeExternal(members.at(-1));
  return members;
}
