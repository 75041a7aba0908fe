import { hideModal, openModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";
import { allowedLocalStore, put } from "app/_helpers/y/storage";

/** Milliseconds without input until the member is warned, and from then until they are signed out. */
export const NOTIFY_USER_AT = 1_740_000;
export const AUTO_LOGOUT_AT = 60_000;

/** A film that plays tells its time again and again: whoever watches it is there, too. */
const film = "timeupdate";
const inputs = ["click", "mousemove", "mousedown", "touchstart", "keydown", film];

/** Where all windows of the browser note the time of the last input. */
const place = "last_input";
const noteEvery = 1000;

/** Signs a member out who is idle in all windows. The time begins with their first input. */
export class AutoLogoutListener {
  modalTimer?: number;
  logOutTimer?: number;
  handler?: (event: Event) => void;
  private lastInput = 0;

  registerWindowListeners(): void {
    this.handler = ({ type }) => {
      if (type !== film || !document.hidden) this.resetTimer();
    };
    // In the capture phase, because screens may stop an event from bubbling.
    for (const input of inputs) window.addEventListener(input, this.handler, true);
  }

  deregisterWindowListeners(): void {
    for (const input of inputs) if (this.handler) window.removeEventListener(input, this.handler, true);
  }

  resetTimer(): void {
    const now = Date.now();
    if (now - this.lastInput >= noteEvery) put(allowedLocalStore(), place, String(now));
    this.lastInput = now;
    this.warnAfter(NOTIFY_USER_AT);
  }

  private warnAfter(milliseconds: number): void {
    clearTimeout(this.logOutTimer);
    clearTimeout(this.modalTimer);
    this.modalTimer = window.setTimeout(() => {
      if (this.isNeeded()) return;
      this.launchModal();
      this.logOutTimer = window.setTimeout(() => this.signOut(), AUTO_LOGOUT_AT);
    }, milliseconds);
  }

  /** Begins anew if the member was there in the meantime, in whatever window. */
  private isNeeded(): boolean {
    const last = Math.max(this.lastInput, Number(allowedLocalStore()?.getItem(place)));
    const rest = last + NOTIFY_USER_AT - Date.now();
    if (rest > 0) this.warnAfter(rest);
    return rest > 0;
  }

  private signOut(): void {
    if (this.isNeeded()) {
      ZELTO.store.dispatch(hideModal());
      return;
    }
    this.deregisterWindowListeners();
    ZELTO.appRouter.trigger("route:logout");
  }

  launchModal(): void {
    const notice = { title: "", body: t("log_out_message"), buttonText: t("dismiss"), buttonFunc: hideModal };
    ZELTO.store.dispatch(openModal("CONFIRM", notice));
  }
}
