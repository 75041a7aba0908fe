import type { Organisation } from "./organisation.ts";
import type { PostRecord } from "./records.ts";

/** The reasons for private messages, which are counted separately. */
const inPrivate = {
  new_post: "new_private_post",
  new_comment: "new_private_post_comment",
  read_post: "read_pp_post",
} as const;

/** The message to a member whose count of unread posts changes. */
export function postNews({ rooms }: Organisation, { loop_id: room_id }: PostRecord, reason: keyof typeof inPrivate) {
  const isPrivate = rooms.get(room_id)?.visibility === "private_posts";
  return { notification_reason: isPrivate ? inPrivate[reason] : reason, room_id };
}
