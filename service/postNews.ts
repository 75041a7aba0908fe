import type { Organisation } from "./organisation.ts";
import type { PostRecord } from "./records.ts";

/** Private messages are counted by themselves. */
const inPrivate = {
  new_post: "new_private_post",
  new_comment: "new_private_post_comment",
  read_post: "read_pp_post",
} as const;

/** What a member hears when his count of unread posts changes. */
export function postNews({ rooms }: Organisation, { loop_id: room_id }: PostRecord, reason: keyof typeof inPrivate) {
  const isPrivate = rooms.get(room_id)?.visibility === "private_posts";
  return { notification_reason: isPrivate ? inPrivate[reason] : reason, room_id };
}
