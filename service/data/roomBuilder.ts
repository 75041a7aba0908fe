/*
 * Turns a short outline of a room into a full room record and the records of its folders. Chats
 * take the same path with fixed settings and a single folder. Member and admin lists are copied
 * into new sets, so rooms built from one shared list can change independently.
 */
import type { FolderRecord, RoomRecord } from "../records.ts";

/** Members who meet in most rooms. */
export const regulars = [1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 14, 22, 40];

export const sue = 1;
export const alan = 2;
export const tina = 3;
export const rosa = 4;
export const ann = 12;

export interface RoomPlan {
  room: RoomRecord;
  folders: FolderRecord[];
}

/**
 * What is left out gets a default: a room is private and of the type "Discussion" unless the
 * outline says otherwise.
 */
interface Outline {
  visibility?: RoomRecord["visibility"];
  loop_type?: string;
  members: Iterable<number>;
  admins: number[];
  /** The form and the name of each folder. */
  folders: [form_id: number, name: string][];
  /**
   * Spread over the finished record, field by field. A new meta replaces the default one entirely,
   * including auto_archive.
   */
  more?: Partial<RoomRecord>;
}

export function room(loop_id: number, name: string, description: string, outline: Outline): RoomPlan {
  const { visibility = "private", loop_type = "Discussion", members, admins, folders, more } = outline;
  return {
    room: {
      loop_id,
      name,
      description: `<p>${description}</p>`,
      visibility,
      loop_type,
      loop_icon: `pics/${loop_id}.png`,
      loop_bg: "",
      members: new Set(members),
      admins: new Set(admins),
      auto_subscribe: 0,
      default_hide_from_home: 0,
      dont_allow_home_feed_removal: 0,
      only_admin_can_create_posts: 0,
      prohibit_comments: 0,
      request_loop: 0,
      users_can_leave_voluntarily: 1,
      wiki_room: 0,
      loop_post_sort: "default",
      meta: { auto_archive: { status: "inactive", days: 60, folders: [] } },
      calendar_subscription: 1,
      training: "recommended",
      direct_message: 0,
      unread_messages: new Map(),
      ...more,
    },
    folders: folders.map(([form_id, folderName], index) => {
      // The third folder of room 12 gets 1203. Reordering folders changes their ids, and a 101st
      // folder would take the first id of the next room.
      const folder_id = loop_id * 100 + index + 1;
      return {
        folder_id,
        loop_id,
        form_id,
        name: folderName,
        folder_hashtag: "",
        email_address: `folder-${folder_id}@in.acme.test`,
        meta: {},
      };
    }),
  };
}

export const chat = (loop_id: number, name: string, members: number[], more: Partial<RoomRecord> = {}): RoomPlan =>
  room(loop_id, name, "", {
    visibility: "realtime",
    loop_type: "chat",
    members,
    admins: [ann],
    folders: [[14, "Chat"]],
    more: { loop_icon: "", ...more },
  });
