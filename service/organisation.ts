/*
 * Builds the service's records in memory and offers small helpers for reading them and numbering
 * new ones. createOrganisation makes members and rooms first, lets a row of write functions fill
 * one shared Writer with posts, comments and attachments, and at last turns the arrays into maps
 * by id. nextId works on one of these maps and remembers, for each map object, the highest id that
 * it has given out. foldersOf and postsOf go through a whole map on each call.
 */
import type { DirectorySyncSettings } from "../app/types/directorySync.ts";
import type { MenuData } from "../app/types/menu.ts";
import type { PlatformAccount } from "../app/types/platform.ts";
import type { AppSite } from "../app/types/signIn.ts";
import type { HelpDeskBlacklistEntry } from "../app/types/tickets.ts";
import { writeAttachments } from "./data/attachments.ts";
import { createBlacklist } from "./data/blacklist.ts";
import { createMessages } from "./data/chatMessages.ts";
import { createDirectory } from "./data/directory.ts";
import { writeEventPosts } from "./data/eventPosts.ts";
import { createForms } from "./data/forms.ts";
import { writeGeneralPosts } from "./data/generalPosts.ts";
import { createGroups } from "./data/groups.ts";
import { createNotifications, createSavedSearches } from "./data/inbox.ts";
import { writeMarketingPosts, writeRoadMap } from "./data/listPosts.ts";
import { createDataSets, createHashtags } from "./data/lookups.ts";
import { writeMediaPosts } from "./data/mediaPosts.ts";
import { createMembers } from "./data/members.ts";
import { createMenu } from "./data/menu.ts";
import { createMiniApps, createPlatformAccounts } from "./data/miniApps.ts";
import { createProfiles } from "./data/profiles.ts";
import { createRooms } from "./data/rooms.ts";
import { writeSalesPosts } from "./data/salesPosts.ts";
import {
  createAppSites,
  createEmployees,
  createPasswordTokens,
  type EmployeeRecord,
  type PasswordToken,
} from "./data/signIn.ts";
import { writeArchive, writeSmallRooms } from "./data/smallRoomPosts.ts";
import { writeTaskPosts } from "./data/taskPosts.ts";
import { writeTicketPosts } from "./data/ticketPosts.ts";
import { createTrainingPermissions } from "./data/trainingPermissions.ts";
import { writeTrainingPosts } from "./data/trainingPosts.ts";
import { Writer } from "./data/writer.ts";
import type {
  AtomRecord,
  CommentRecord,
  DataSetRecord,
  DeviceRecord,
  FolderRecord,
  FormRecord,
  GroupRecord,
  HashtagRecord,
  MemberRecord,
  MessageRecord,
  MiniAppRecord,
  NotificationRecord,
  PostRecord,
  RoomRecord,
  SavedSearchRecord,
  TrainingPermissionRecord,
} from "./records.ts";

/** All records of the service, by id. */
export interface Organisation {
  members: Map<number, MemberRecord>;
  groups: Map<number, GroupRecord>;
  forms: Map<number, FormRecord>;
  dataSets: Map<number, DataSetRecord>;
  hashtags: Map<number, HashtagRecord>;
  rooms: Map<number, RoomRecord>;
  folders: Map<number, FolderRecord>;
  /**
   * Holds the members' profiles as well as the written posts, whatever their status. Code that
   * wants readable posts has to check the status, as postsOf does.
   */
  posts: Map<number, PostRecord>;
  comments: Map<number, CommentRecord>;
  atoms: Map<number, AtomRecord>;
  /** The files that members have uploaded, by their path on the content host. */
  files: Map<string, File>;
  messages: Map<number, MessageRecord>;
  notifications: Map<number, NotificationRecord>;
  savedSearches: Map<number, SavedSearchRecord>;
  trainingPermissions: Map<number, TrainingPermissionRecord>;
  /**
   * One menu shared by the whole organisation. presentMenu clones it before it adapts it to a
   * member.
   */
  menu: MenuData;
  /** The order of the older menu for everybody, once somebody has arranged it. */
  olderMenu?: unknown;
  /**
   * The key is the employee_id, not the user_id by which members are found.
   */
  employees: Map<string, EmployeeRecord>;
  /**
   * The key is the text of the token itself, so a given token is looked up directly.
   */
  passwordTokens: Map<string, PasswordToken>;
  appSites: Map<string, AppSite[]>;
  /** Phones that get push messages, by the id of the device. */
  devices: Map<string, DeviceRecord>;
  directory: DirectorySyncSettings;
  /**
   * The keys here and in miniApps are the records' own ids converted with Number, so a look-up
   * needs a number, not text.
   */
  platformAccounts: Map<number, PlatformAccount>;
  miniApps: Map<number, MiniAppRecord>;
  /** Senders whose e-mails become no tickets. */
  blacklist: Map<number, HelpDeskBlacklistEntry>;
}

/**
 * The map keeps the order of the array: items with the ids 5 and 3 are iterated as 5, then 3. If
 * two items have the same id, the later one replaces the earlier.
 */
const mapBy = <Item, Id>(items: Item[], idOf: (item: Item) => Id) => new Map(items.map((item) => [idOf(item), item]));

/**
 * Makes the demo organisation with dates relative to the given time. Every call makes all records anew, which is how a
 * reset works.
 */
export function createOrganisation(t0: number): Organisation {
  const members = createMembers();
  // Each plan carries a room together with its folders. They are split here: the rooms go to
  // settleIn and the map of rooms, the folders to the writer and the map of folders.
  const plans = createRooms();
  const rooms = plans.map((plan) => plan.room);
  const folders = mapBy(
    plans.flatMap((plan) => plan.folders),
    (folder) => folder.folder_id,
  );
  // The writer works with the very map of folders that is returned below, not with a copy.
  const writer = new Writer(t0, folders);
  for (const write of [
    writeGeneralPosts,
    writeSalesPosts,
    writeMarketingPosts,
    writeRoadMap,
    writeSmallRooms,
    writeArchive,
    writeEventPosts,
    writeTrainingPosts,
    writeTaskPosts,
    writeTicketPosts,
    writeMediaPosts,
    writeAttachments,
  ]) {
    // The functions run one after the other on the same writer, so each finds what the earlier
    // ones have left there. Attachments are written when all the other functions are done.
    write(writer);
  }
  // Profiles are made from the members and join the written posts in one map. The map is built
  // before the result because createNotifications needs it too.
  const posts = mapBy([...writer.posts, ...createProfiles(members, t0)], (post) => post.post_id);
  // Changes the member objects in place. The map of members below holds the same objects, so the
  // changes are part of the result.
  settleIn(members, rooms);
  return {
    members: mapBy(members, (member) => member.user_id),
    groups: mapBy(createGroups(), (group) => group.group_id),
    forms: mapBy(createForms(), (form) => form.form_id),
    dataSets: mapBy(createDataSets(), (set) => set.data_set_id),
    hashtags: mapBy(createHashtags(), (hashtag) => hashtag.interest_id),
    rooms: mapBy(rooms, (room) => room.loop_id),
    folders,
    posts,
    comments: mapBy(writer.comments, (comment) => comment.comment_id),
    atoms: mapBy(writer.atoms, (atom) => atom.atom_id),
    files: new Map(),
    messages: mapBy(createMessages(t0), (message) => message.message_id),
    notifications: mapBy(createNotifications(t0, posts, writer.comments), (notice) => notice.notification_id),
    savedSearches: mapBy(createSavedSearches(), (search) => search.search_id),
    trainingPermissions: mapBy(createTrainingPermissions(), (permission) => permission.permission_id),
    menu: createMenu(),
    employees: mapBy(createEmployees(), (employee) => employee.employee_id),
    passwordTokens: mapBy(createPasswordTokens(), (token) => token.token),
    appSites: createAppSites(),
    devices: new Map(),
    directory: createDirectory(),
    platformAccounts: mapBy(createPlatformAccounts(), (account) => Number(account.platform_account_id)),
    miniApps: mapBy(createMiniApps(), (app) => Number(app.platform_app_id)),
    blacklist: mapBy(createBlacklist(), (entry) => entry.email_id),
  };
}

/**
 * Marks all members but the newcomers as welcomed in every room except "Open house", and puts their rooms' posts on
 * their home pages.
 */
function settleIn(members: MemberRecord[], rooms: RoomRecord[]): void {
  // Gives pairs such as ["l7", 1], from which the loop below makes { l7: 1 }. Room 20 gets no key
  // at all, rather than a key with 0.
  const welcomed = rooms.filter((room) => room.loop_id !== 20).map((room) => [`l${room.loop_id}`, 1]);
  for (const member of members) {
    // Members without the tutorials setting keep their loops as they were. For the others a new
    // object is made in each round, so that a later change for one member does not reach the next.
    if (member.client_settings.tutorials) member.client_settings.loops = Object.fromEntries(welcomed);
    for (const room of rooms) {
      // Realtime rooms stay out of the home feed, although they count as welcomed above.
      if (room.members.has(member.user_id) && room.visibility !== "realtime") member.home_feed.add(room.loop_id);
    }
  }
}

/**
 * The highest id given out for each map. It is kept apart from the records so that it outlives
 * their deletion. The map object itself is the key, so the maps of a newly made organisation start
 * afresh, and the weak reference lets the old ones be collected.
 */
const lastIds = new WeakMap<Map<number, unknown>, number>();

/** The id of the next record of a kind: never that of a deleted one. */
export function nextId(records: Map<number, unknown>): number {
  // With the keys 1, 2 and 5 the first call gives 6. If record 6 is stored and deleted again, the
  // highest key is back at 5, but the remembered 6 makes the next id 7. An empty map that has
  // given out nothing starts at 1.
  const id = Math.max(lastIds.get(records) ?? 0, ...records.keys()) + 1;
  // Remembered at once, so a second call gives another id even if the first record has not been
  // stored yet.
  lastIds.set(records, id);
  return id;
}

/**
 * The folders come in the order of the map. A room without folders gives an empty array.
 */
export const foldersOf = (organisation: Organisation, room: RoomRecord): FolderRecord[] =>
  [...organisation.folders.values()].filter((folder) => folder.loop_id === room.loop_id);

/** The posts that everybody in the room can read, in no order. */
export const postsOf = (organisation: Organisation, room: RoomRecord): PostRecord[] =>
  [...organisation.posts.values()].filter((post) => post.loop_id === room.loop_id && post.status === "visible");
