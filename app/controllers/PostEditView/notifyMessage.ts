import { t } from "app/_helpers/translator";
import type { Loop } from "app/types/rooms";

/** How a post tells of itself: as everybody has asked for, to the whole room, or not at all. */
export type Notice = "normal" | "all" | "silence" | "postPublished";

interface Reach {
  room: Partial<Loop>;
  /** Of the post, once it is published. */
  subscribers?: number;
  hasMentions: boolean;
}

/** Who will hear of the post. In a question box only its owners do. */
export function notifyMessage(notice: Notice, { room, subscribers = 0, hasMentions }: Reach): string {
  const people = (smart_count = 0) => t("smart_count_people", { smart_count });
  if (notice === "silence") return "This post will not notify anyone in this room";
  if (notice === "all") return `This post may notify all ${people(room.total_members)} in this room`;
  if (room.request_loop) return "This post may notify the owners of this room";
  const count = notice === "postPublished" ? subscribers : room.members_subscribed_to_loop;
  return `This post may notify ${people(count)} in this room${hasMentions ? "+ members you mentioned" : ""}`;
}
