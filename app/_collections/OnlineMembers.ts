import { Collection } from "app/_helpers/DataLayerOverride";
import { OnlineMember } from "app/_models/OnlineMember";

/** Members who were online lately, the last check-in first. No screen reads them here; they are kept for plug-ins. */
export class OnlineMembers extends Collection<OnlineMember> {
  static {
    OnlineMembers.prototype.model = OnlineMember;
    OnlineMembers.prototype.comparator = (member: OnlineMember) => -(member.get("timestamp") ?? 0);
  }

  override apiSet(...given: Parameters<Collection["apiSet"]>): void {
    super.apiSet(...given);
    // Members who check in again move up.
    this.sort();
  }

  getMembersOfRealtimeRoom(roomId: number): OnlineMember[] {
    return this.filter((member) => member.isMemberOfRealtimeRoom(roomId));
  }

  getMembersOfLoop(roomId: number): OnlineMember[] {
    return this.getMembersOfRealtimeRoom(roomId);
  }
}

declare global {
  interface Zelto {
    onlineMembers: OnlineMembers;
  }
}
