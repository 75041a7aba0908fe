import type { Person } from "../../app/types/people.ts";
import type { FieldEntry, Post } from "../../app/types/posts.ts";
import type { Loop } from "../../app/types/rooms.ts";
import { isOfType } from "../answers.ts";
import { newPost } from "../data/writer.ts";
import { type Organisation, postsOf } from "../organisation.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { presentPerson } from "./people.ts";
import { presentPost } from "./posts.ts";
import { presentRoom } from "./rooms.ts";

/**
 * Lists show rooms as if they were posts. Their ids begin above those of all posts, because the client keeps both in
 * one collection.
 */
const firstRoomRow = 1_000_000;

const roomForm = 13;

/** A room as a row of a list. */
export function presentRoomRow(
  organisation: Organisation,
  reader: MemberRecord,
  room: RoomRecord,
): Post & Partial<Loop> {
  const { loop_id, name: title, loop_icon, visibility } = room;
  const posts = postsOf(organisation, room);
  const created = Math.max(0, ...posts.map((post) => post.last_comment));
  const row = newPost({
    post_id: firstRoomRow + loop_id,
    form_id: roomForm,
    folder_id: 0,
    user_id: 0,
    loop_id,
    title,
    created,
  });
  const hasLessons = posts.some((post) => isOfType(organisation, post, "training"));
  const entries: FieldEntry[] = [
    { name: "loop_id", value: loop_id },
    { name: "loop_icon", value: loop_icon },
    { name: "loop_visibility", value: visibility },
    // Whether the room's lessons are required or recommended.
    ...(hasLessons ? [{ name: "training_required", value: room.training }] : []),
  ];
  const presented = presentPost(organisation, reader, row);
  const form = Object.fromEntries(entries.map((entry) => [entry.name, entry]));
  const presentedRow = { ...presented, content: { ...presented.content, form } };
  if (!room.has_tile) return presentedRow;
  const { name, description, pinned } = presentRoom(organisation, reader, room);
  return { ...presentedRow, form_type_name: "loops", name, description, visibility, loop_icon, pinned };
}

/** A member as a row of a list: their page, with the fields that look-ups read. */
export function presentMemberRow(
  organisation: Organisation,
  reader: MemberRecord,
  member: MemberRecord,
): Post & Person {
  const page = organisation.posts.get(member.profile_post_id);
  if (!page) throw new Error(`Member ${member.user_id} has no profile`);
  return {
    ...presentPerson(member),
    ...presentPost(organisation, reader, page),
    status: member.status === "active" ? "visible" : "admin_deleted",
  };
}
