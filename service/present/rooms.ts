/*
 * Describes a room to one member: the stored fields that may go out, its folders, and marks and
 * counts worked out from folders, posts and people. presentRoom fetches folders and posts once and
 * hands them to the helpers, which take them as arguments. The form types of the folders decide
 * the contains and only flags and whether tasks are listed at all.
 */
import type { Flag } from "../../app/types/flags.ts";
import type { FormTypeName } from "../../app/types/forms.ts";
import type { Folder, Loop } from "../../app/types/rooms.ts";
import { concerns, isOfType, trainingOf } from "../answers.ts";
import { foldersOf, type Organisation, postsOf } from "../organisation.ts";
import type { FolderRecord, MemberRecord, PostRecord, RoomRecord } from "../records.ts";
import { isChatAdministrator, isRoomAdministrator, maySee } from "../rights.ts";
import { presentPeople } from "./people.ts";

const flag = (value: unknown): Flag => (value ? 1 : 0);

/**
 * The subscription to a room is derived from its folders: with two of three subscribed the result
 * is false. The length check is needed because `every` is true for a room without folders.
 */
export const isSubscribedTo = (member: MemberRecord, folders: FolderRecord[]): boolean =>
  folders.length > 0 && folders.every((folder) => member.subscriptions.folders.has(folder.folder_id));

/**
 * The spread comes first so that `meta` as JSON text replaces the stored object.
 */
export const presentFolder = (organisation: Organisation, member: MemberRecord, folder: FolderRecord): Folder => ({
  ...folder,
  form_type_name: organisation.forms.get(folder.form_id)?.form_type_name ?? "",
  subscribed_to_folder: flag(member.subscriptions.folders.has(folder.folder_id)),
  meta: JSON.stringify(folder.meta),
});

/** The number of posts or chat messages that the member has not read. */
export const unreadIn = (organisation: Organisation, member: MemberRecord, room: RoomRecord, posts: PostRecord[]) =>
  room.visibility === "realtime"
    ? (room.unread_messages.get(member.user_id) ?? 0)
    : posts.filter((post) => post.unread_by.has(member.user_id) && maySee(organisation, member, post)).length;

/**
 * The fields held back are named one by one, so a field added to RoomRecord goes out with `common`
 * unless it is named here as well.
 */
export function presentRoom(organisation: Organisation, member: MemberRecord, room: RoomRecord): Loop {
  // Only `common` is sent; the other fields are for the service itself.
  const {
    members,
    admins,
    loop_bg,
    unread_messages,
    calendar_subscription,
    training,
    direct_message,
    has_tile,
    ...common
  } = room;
  const folders = foldersOf(organisation, room);
  const presented = folders.map((folder) => presentFolder(organisation, member, folder));
  const types = new Set(presented.map((folder) => folder.form_type_name));
  const holds = (...names: FormTypeName[]) => flag(names.some((name) => types.has(name)));
  // Folders for "event" and "event_vo" give only_events 1, and one more for "task" makes it 0. A
  // room without folders gets 0 through the size check, since `every` would accept the empty set.
  const holdsOnly = (...names: FormTypeName[]) =>
    flag(types.size > 0 && [...types].every((name) => names.includes(name)));

  const posts = postsOf(organisation, room);
  // Ids without a member record drop out here. external_members and members_subscribed_to_loop
  // therefore count existing people, while total_members counts the stored ids.
  const people = [...members].map((id) => organisation.members.get(id)).filter((one) => one !== undefined);
  // This is false if no folder takes tasks, and then my_tasks is left out at the end. An empty
  // array is truthy, so a room with a task folder but no tasks still sends an empty list.
  const tasks = types.has("task") && posts.filter((post) => isOfType(organisation, post, "task"));
  // Chats have their own rule for who administers them. can_loop_notify below uses the rule for
  // rooms in both cases.
  const administers =
    room.visibility === "realtime"
      ? isChatAdministrator(member, room)
      : isRoomAdministrator(organisation, member, room);
  // Computed fields stay below `...common`, because a later key replaces an earlier one of the
  // same name.
  return {
    ...common,
    loop_data: { loop_bg },
    is_admin: flag(administers),
    is_member: flag(members.has(member.user_id)),
    subscribed_to_loop: flag(isSubscribedTo(member, folders)),
    in_home_feed: flag(member.home_feed.has(room.loop_id)),
    unread: unreadIn(organisation, member, room, posts),
    can_loop_notify: flag(isRoomAdministrator(organisation, member, room)),
    pinned: 1,
    admins: presentPeople(organisation, admins),
    ...(room.visibility === "private_posts" && { members: presentPeople(organisation, members) }),
    folders: presented,
    total_members: members.size,
    external_members: people.filter((one) => one.external_user).length,
    members_subscribed_to_loop: people.filter((one) => isSubscribedTo(one, folders)).length,
    total_post_count: posts.length,
    contains_training: holds("training"),
    contains_task: holds("task"),
    contains_events: holds("event", "event_vo"),
    contains_policy: holds("policy"),
    contains_tickets: holds("help_desk"),
    only_events: holdsOnly("event", "event_vo"),
    only_tickets: holdsOnly("help_desk"),
    ...trainingOf(organisation, member, posts),
    ...(tasks && {
      my_tasks: tasks.filter((post) => concerns(member, post.values.assigned_to)).map((post) => post.post_id),
    }),
  };
}
