/*
 * Answers calls for two screens with the placeholder that says there is none; the invitation names
 * the pane it goes into.
 */
import { showNothing, showNothingWide } from "./nothing";

export class EngagementAnalytics {
  start(): void {
    showNothingWide();
  }
}

export class InviteMembers {
  openInviteScreen(_inTab?: 1): void {
    showNothing("uMContent");
  }
}

declare global {
  interface Zelto {
    engagementAnalytics: EngagementAnalytics;
    inviteMembers: InviteMembers;
  }
}
