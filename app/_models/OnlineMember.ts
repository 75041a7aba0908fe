import { Model } from "app/_helpers/DataLayerOverride";

interface CheckIn {
  user_id: number;
  /** The time of the last check-in, in Unix seconds. */
  timestamp: number;
  /** The member's chat rooms. */
  realtime_loops: number | number[];
}

/** A member who was online lately. */
export class OnlineMember extends Model<Partial<CheckIn>> {
  static {
    OnlineMember.prototype.idAttribute = "user_id";
  }

  override validate({ timestamp = Number.POSITIVE_INFINITY }: Partial<CheckIn>): string | undefined {
    return timestamp < Date.now() / 1000 - 120 ? "Can't be older checkin than 2minutes" : undefined;
  }

  isMemberOfRealtimeRoom(roomId: number): boolean {
    return [this.get("realtime_loops")].flat().includes(roomId);
  }
}
