import { Model } from "app/_helpers/DataLayerOverride";
import type { Flag } from "app/types/flags";
import type { Loop as Room } from "app/types/rooms";

interface RoomAttributes extends Room {
  /** Set for the rooms of private posts, which no list of rooms shows. */
  hidden: Flag;
  /** Whether the room is open in the room view. */
  selected: boolean;
}

/** A room. */
export class Loop extends Model<Partial<RoomAttributes>> {
  static {
    Loop.prototype.idAttribute = "loop_id";
  }

  override urlRoot = "/loops";

  override defaults(): Partial<RoomAttributes> {
    return {
      prohibit_comments: 0,
      dont_allow_home_feed_removal: 0,
      auto_subscribe: 0,
      unread: 0,
      external_members: 0,
      total_members: 1,
      loop_icon: "",
      request_loop: 0,
      contains_events: 0,
    };
  }

  override initialize(): void {
    if (this.get("visibility") === "private_posts") this.set("hidden", 1);
  }
}
