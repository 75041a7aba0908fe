/*
 * Defines the rooms of the service, each with its members, admins and folders. Public rooms,
 * private rooms and chats are built separately, joined with the course rooms and put in order of
 * their ids. People appear as bare user ids that have to match the members' data. The rooms differ
 * on purpose in size, options and membership, and other data refers to them and to their folders
 * by number, so an id should not be reused or changed lightly.
 */
import type { RoomRecord } from "../records.ts";
import { createCourseRooms } from "./courseRooms.ts";
import { range } from "./range.ts";
import { ann, chat, type RoomPlan, regulars, room, rosa, sue, tina } from "./roomBuilder.ts";

/**
 * Nothing but the number links these constants to the member records. If an id changes there, it
 * must change here too.
 */
const peter = 5;
const john = 7;
const kim = 40;
/** Members who work for partner companies. */
const outsiders = [11, 400];

/**
 * For the secret room, which Tina is not in although she belongs to the other rooms that take all
 * the regulars.
 */
const withoutTina = regulars.filter((id) => id !== tina);
/**
 * The regulars have ids below 101, so nobody is counted twice: crowd(104) gives 13 regulars and 4
 * generated members, 17 in all. Keep the last id below 400, because member 400 works for a partner
 * company.
 */
const crowd = (last: number) => [...regulars, ...range(101, last)];
/**
 * An empty icon replaces the picture path that the builder would derive from the room's id.
 */
const noIcon = { loop_icon: "" };

/**
 * The support desk splits this at the commas into 20 folders, numbered 1501 to 1520 in this order.
 * A new name belongs at the end, or later folders get other ids. The first piece must keep its
 * closing comma, or "Tools" and "Workwear" become one folder.
 */
const supportFolders =
  "Printers,Laptops,Phones,Network,Software,Accounts,Doors and keys,Heating,Lighting,Furniture,Vehicles,Machines,Tools," +
  "Workwear,Parking,Canteen,Payroll,Travel,Cleaning,Other";

/**
 * Comes to 120 members: 13 regulars, member 13, whose status is disabled, and 106 generated ones.
 */
const townHall = (): RoomRecord["members"] => new Set([...regulars, 13, ...range(101, 206)]);

/**
 * Each entry has to state its visibility, because the builder makes rooms private by default.
 * "Open house" leaves Peter out, so there is a public room that he has not joined. "Club" repeats
 * auto_archive because its meta replaces the default as a whole. The fairs take their ids from
 * their place in the list: Oslo is "Fair 1" in room 33 and Leeds "Fair 5" in room 37, so a sixth
 * city would collide with room 38.
 */
const publicRooms = (): RoomPlan[] => [
  room(1, "#general", "News and questions for everybody at Acme.", {
    visibility: "public",
    members: [...regulars, 13, 15, 16, 17, 18, 19, 20, 21, ...range(101, 399)],
    admins: [tina],
    folders: [
      [1, "News"],
      [9, "Paint orders"],
    ],
    more: { loop_bg: "pics/banners/general.png" },
  }),
  room(2, "R&D", "What the development team tries out, and what came of it.", {
    visibility: "public",
    members: crowd(130),
    admins: [tina],
    folders: [[1, "Notebook"]],
  }),
  room(8, "Quiet corner", "Nothing has been written here yet.", {
    visibility: "public",
    members: crowd(105),
    admins: [sue],
    folders: [[1, "Thoughts"]],
  }),
  room(13, "Marketing", "Campaigns, fairs and everything that carries our name.", {
    visibility: "public",
    members: crowd(140),
    admins: [sue],
    folders: [[1, "Campaigns"]],
    more: { loop_bg: "pics/banners/marketing.png" },
  }),
  room(20, "Open house", "For colleagues who like to show visitors around. Come in!", {
    visibility: "public",
    members: crowd(112).filter((id) => id !== peter),
    admins: [sue],
    folders: [[1, "Guided tours"]],
  }),
  room(22, "Question box", "Ask the works council. Only you and the council see your question.", {
    visibility: "public",
    members: crowd(125),
    admins: [tina],
    folders: [[1, "Questions"]],
    more: { request_loop: 1 },
  }),
  room(23, "Notice board", "Notices from the management, some of them for certain groups only.", {
    visibility: "public",
    members: crowd(160),
    admins: [tina],
    folders: [
      [1, "Notices"],
      [10, "Notices for groups"],
    ],
    more: { only_admin_can_create_posts: 1 },
  }),
  // An older form encoded the names of rooms. Rooms from that time still have encoded names.
  room(27, "Q&amp;A", "Short answers to what newcomers ask most.", {
    visibility: "public",
    members: crowd(120),
    admins: [tina],
    folders: [[1, "Answers"]],
    more: { loop_post_sort: "title_alpha_asc" },
  }),
  room(28, "Club", "Sports, games and evenings out.", {
    visibility: "public",
    members: crowd(150),
    admins: [tina],
    folders: [
      [1, "Talk"],
      [2, "Meetings"],
    ],
    more: { has_tile: 1, meta: { auto_archive: { status: "inactive", days: 60, folders: [] }, roomTab: "events" } },
  }),
  room(31, "Town hall", "Meetings and courses that are open to the whole site.", {
    visibility: "public",
    loop_type: "Team-Event",
    members: townHall(),
    admins: [sue],
    folders: [[2, "Events"]],
    more: noIcon,
  }),
  room(32, "Summer party", "The program. No need to reply: just come.", {
    visibility: "public",
    loop_type: "Team-Event",
    members: crowd(180),
    admins: [sue],
    folders: [[3, "Program"]],
    more: { ...noIcon, calendar_subscription: 0 },
  }),
  ...["Oslo", "Lyon", "Turin", "Porto", "Leeds"].map((city, index) =>
    room(33 + index, `Fair ${index + 1}`, `Our stand at the spring fair in ${city}.`, {
      visibility: "public",
      loop_type: "Team-Event",
      members: crowd(110),
      admins: [sue],
      folders: [[2, "Dates"]],
    }),
  ),
];

/**
 * These rely on the builder's default visibility, except "PM", which sets its own. Admins may be
 * an empty list, as for "Peter's desk" and "PM", so code that looks for a room's admin must cope
 * with finding none. Peter is subscribed to folders 1201 and 1203, the first and third of "Sales
 * <North>", so the order of its folders matters.
 */
const privateRooms = (): RoomPlan[] => [
  room(3, "Quality", "Measurements, samples and complaints.", {
    members: crowd(108),
    admins: [rosa],
    folders: [
      [1, "Talk"],
      [18, "Samples"],
    ],
  }),
  room(10, "House rules", "What everybody has to know and accept.", {
    loop_type: "Policy",
    members: [2, peter, john, ann, 22, kim],
    admins: [2],
    folders: [[8, "Rules"]],
  }),
  room(11, "Watchtower", "Warnings from the plant. Only its administrators write here.", {
    members: crowd(104),
    admins: [sue],
    folders: [[1, "Warnings"]],
    more: { only_admin_can_create_posts: 1, prohibit_comments: 1 },
  }),
  room(12, "Sales <North>", "Customers, offers and dates of the sales team.", {
    members: crowd(124),
    admins: [rosa],
    folders: [
      [1, "Discussions"],
      [2, "Customer days"],
      [4, "Follow-ups"],
    ],
    more: { loop_bg: "pics/banners/sales.png" },
  }),
  room(14, "Relay", "Work that several people finish together.", {
    loop_type: "Group Tasks",
    members: regulars,
    admins: [sue],
    folders: [[5, "Shared work"]],
  }),
  room(15, "Support desk", "Something broken or missing? Write a ticket.", {
    loop_type: "help_desk",
    members: crowd(130),
    admins: [tina],
    folders: supportFolders.split(",").map((name) => [7, name]),
  }),
  room(16, "Old R&D #1", "Closed projects, kept for reference.", {
    members: regulars,
    admins: [sue],
    folders: [[1, "Reports"]],
    more: noIcon,
  }),
  room(17, "Secret room", "Plans that are not public yet.", {
    members: withoutTina,
    admins: [sue],
    folders: [[1, "Plans"]],
    more: noIcon,
  }),
  room(18, "Workshop", "Repairs and checks on the shop floor.", {
    loop_type: "Task",
    members: regulars,
    admins: [sue],
    folders: [[4, "Jobs"]],
  }),
  room(19, "Office", "Small jobs that keep the office going.", {
    loop_type: "Task",
    members: [...regulars, 18, ...range(101, 110)],
    admins: [sue],
    folders: [[4, "Jobs"]],
  }),
  // Peter is the only member. Only administrators of the app can help him here.
  room(24, "Peter's desk", "Notes to myself.", { members: [peter], admins: [], folders: [[1, "Notes"]] }),
  room(25, "Partner yard", "Shared with the people who build our gearboxes.", {
    members: [sue, peter, ann, ...outsiders],
    admins: [sue],
    folders: [[1, "Deliveries"]],
  }),
  room(26, "PM", "", {
    visibility: "private_posts",
    loop_type: "PM",
    members: [peter, john, ann],
    admins: [],
    folders: [[15, "PM"]],
    more: noIcon,
  }),
  room(30, "Road map", "What we build next, and why.", {
    members: crowd(115),
    admins: [sue],
    folders: [[1, "Ideas"]],
    more: noIcon,
  }),
  room(38, "Flats", "Flats for colleagues who move to Oslo.", {
    loop_type: "Listings",
    members: regulars,
    admins: [sue],
    folders: [[16, "Offers"]],
  }),
  room(39, "Films", "Short films from the plant.", {
    loop_type: "Video Library",
    members: regulars,
    admins: [sue],
    folders: [[17, "Films"]],
  }),
  bareRoom(),
];

/**
 * A room from before the home feed had options. Its record lacks one of them, so the settings page leaves out that
 * checkbox.
 */
function bareRoom(): RoomPlan {
  const plan = room(43, "Bare room", "An old room.", { members: regulars, admins: [sue], folders: [[1, "Talk"]] });
  // The key itself has to go. The builder's overrides could only set it to another value, and even
  // undefined would leave the key in the record.
  delete plan.room.default_hide_from_home;
  return plan;
}

/**
 * The builder makes Ann the admin of each chat, so she has to be among the members given here.
 * "Lunch chat" starts with two unread messages for Peter. "All hands" has 120 members: 13 regulars
 * and 107 generated ones. The chat of Ann and Peter is marked as a direct message and carries both
 * their names.
 */
const chats = (): RoomPlan[] => [
  chat(4, "Big talk", [1, 2, peter, john, 8, 9, 11, ann, 14, 22, kim, ...range(101, 113)]),
  chat(7, "Launch", [peter, ann]),
  chat(9, "Small talk", [sue, peter, john, ann, kim]),
  chat(21, "Lunch chat", [sue, peter, ann, kim], { unread_messages: new Map([[peter, 2]]) }),
  chat(29, "All hands", crowd(207)),
  chat(41, "Ann Lee, Peter Plain", [peter, ann], { direct_message: 1 }),
  chat(42, "Empty talk", [peter, john, ann]),
];

/**
 * The groups overlap in their numbers: rooms 1 and 2 are public, 3 is private and 4 is a chat, so
 * joining them is not enough to get them in order. The sort changes only the new array. It does
 * not remove duplicates: two rooms with one id would both stay, and their folders would share ids
 * as well.
 */
export const createRooms = (): RoomPlan[] =>
  [...publicRooms(), ...privateRooms(), ...chats(), ...createCourseRooms()].sort(
    (one, other) => one.room.loop_id - other.room.loop_id,
  );
