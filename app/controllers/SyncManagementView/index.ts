import { screenBody } from "app/_classes/screenBody";
import type { UserAttributeMapping } from "app/types/directorySync";
import type { SyncDashboard } from "./SyncDashboard";

const body = screenBody(() => import("./SyncDashboard"), "administrators");

/** The tab of member management in which administrators connect the organisation's directory. */
export class SyncManagementView {
  private dashboard?: SyncDashboard;

  load(): void {
    const [place] = ZELTO.memberManagement.contentContainer;
    if (!place) return;
    // The next tab removes this element, so that later drawings have no effect.
    const root = document.createElement("div");
    root.id = "syncDashboard";
    place.replaceChildren(root);
    body.into(root, (module) => {
      this.dashboard = new module.SyncDashboard(root);
    });
  }

  /** Opens the sync's form for the server that has just been created. */
  loadSyncWithAuth(): void {
    this.dashboard?.loadSyncWithAuth();
  }

  /** Rejects if the service has refused the attribute. */
  async addNewAttribute(mapping: UserAttributeMapping): Promise<void> {
    await this.dashboard?.addNewAttribute(mapping);
  }
}

declare global {
  interface Zelto {
    syncManagementView: SyncManagementView;
  }
}
