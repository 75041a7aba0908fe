/*
 * Shows the two dialogs of a directory sync, whose templates are loaded on demand. `loadConfirm`
 * stores what to do on either answer, and `loadModal` later replaces the question with the result.
 */
import { screenBody } from "app/_classes/screenBody";
import { showBusy } from "app/_helpers/showBusy";
import type { SyncResult } from "app/types/directorySync";
import { ModalView } from "./ModalView";

const body = screenBody(() => import("app/_templates/admin/syncDialogs"), "administrators");

/** Asks for confirmation before a sync is saved, and tells the result. */
export class SyncModalMsg extends ModalView {
  private confirmed = () => {};
  private declined = () => {};

  override handlers() {
    return {
      ...super.handlers(),
      "tap #syncConfirmModalConfirm": this.confirm,
      "tap #adModalButtonConfirm": this.goOn,
      "tap #syncConfirmModalLink, #adModalButtonClose, #adModalLink": () => this.close(),
      ...this.closingAtVeil("#adModal, #syncConfirmModal"),
    };
  }

  loadModal(result: SyncResult): void {
    body.into(this.body, ({ resultDialog }) => this.open(resultDialog(result)));
  }

  /** Asks for confirmation. The dialog stays open until the result replaces it. */
  loadConfirm(confirmed: () => void, declined = () => {}): void {
    this.confirmed = confirmed;
    this.declined = declined;
    body.into(this.body, ({ confirmDialog }) => this.open(confirmDialog()));
  }

  private confirm({ currentTarget }: JQuery.TriggeredEvent): void {
    showBusy(currentTarget);
    // Emptied before `confirmed` runs, so that closing the dialog from now on, even while the sync
    // is still running, does not count as a refusal.
    this.declined = () => {};
    this.confirmed();
  }

  private goOn(): void {
    ZELTO.syncManagementView.loadSyncWithAuth();
    this.close();
  }

  /**
   * Escape, a tap beside the dialog and leaving the page end here too, so each of them declines an
   * open question. The callback is emptied afterwards, so a second call does not decline again.
   */
  override close(): void {
    super.close();
    this.declined();
    this.declined = () => {};
  }
}

declare global {
  interface Zelto {
    syncModalMsg: SyncModalMsg;
  }
}
