import { screenBody } from "app/_classes/screenBody";
import type { UserAttributeMapping } from "app/types/directorySync";
import type { SyncDashboard } from "./SyncDashboard";

const body = screenBody(() => import("./SyncDashboard"), "administrators");

/** Where administrators connect the organisation's directory: a tab of member management. */
export class SyncManagementView {
  private dashboard?: SyncDashboard;

  load(): void {
    const [place] = ZELTO.memberManagement.contentContainer;
    if (!place) return;
    // The next tab takes it away, with all that is still to be drawn there.
    const root = document.createElement("div");
    root.id = "syncDashboard";
    place.replaceChildren(root);
    body.into(root, (module) => {
      this.dashboard = new module.SyncDashboard(root);
    });
  }

  /** Goes on to the sync of the server that has just been created. */
  loadSyncWithAuth(): void {
    this.dashboard?.loadSyncWithAuth();
  }

  /** Rejects when the service has not taken it. */
  async addNewAttribute(mapping: UserAttributeMapping): Promise<void> {
    await this.dashboard?.addNewAttribute(mapping);
  }
}

declare global {
  interface Zelto {
    syncManagementView: SyncManagementView;
  }
}
