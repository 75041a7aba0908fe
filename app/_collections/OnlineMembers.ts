import { Collection } from "app/_helpers/DataLayerOverride";
import { OnlineMember } from "app/_models/OnlineMember";

/** Members seen online, whoever checked in last first. No screen reads them here; kept for plug-ins. */
export class OnlineMembers extends Collection<OnlineMember> {
  static {
    OnlineMembers.prototype.model = OnlineMember;
    OnlineMembers.prototype.comparator = (member: OnlineMember) => -(member.get("timestamp") ?? 0);
  }

  override apiSet(...given: Parameters<Collection["apiSet"]>): void {
    super.apiSet(...given);
    // Who checks in again moves up.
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
