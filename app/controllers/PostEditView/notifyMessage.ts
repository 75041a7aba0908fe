import { t } from "app/_helpers/translator";
import type { Loop } from "app/types/rooms";

/** Whom a post notifies: subscribers of the room, everybody in it, nobody, or subscribers of the published post. */
export type Notice = "normal" | "all" | "silence" | "postPublished";

interface Reach {
  room: Partial<Loop>;
  /** The number of members who have subscribed to the post, once it is published. */
  subscribers?: number;
  hasMentions: boolean;
}

/** Tells whom the post may notify. In a question box these are only its owners. */
export function notifyMessage(notice: Notice, { room, subscribers = 0, hasMentions }: Reach): string {
  const people = (smart_count = 0) => t("smart_count_people", { smart_count });
  if (notice === "silence") return "This post will not notify anyone in this room";
  if (notice === "all") return `This post may notify all ${people(room.total_members)} in this room`;
  if (room.request_loop) return "This post may notify the owners of this room";
  const count = notice === "postPublished" ? subscribers : room.members_subscribed_to_loop;
  return `This post may notify ${people(count)} in this room${hasMentions ? " + members you mentioned" : ""}`;
}
