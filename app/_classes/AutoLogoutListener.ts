import { hideModal, openModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";
import { allowedLocalStore, put } from "app/_helpers/y/storage";
import "app/_css/client-main/signed-out.css";

/** Milliseconds without input until the member is warned, and from then until they are signed out. */
export const NOTIFY_USER_AT = 1_740_000;
export const AUTO_LOGOUT_AT = 60_000;

/** A film that plays tells its time again and again: whoever watches it is there, too. */
const film = "timeupdate";
const inputs = ["click", "mousemove", "pointerdown", "mousedown", "touchstart", "keydown", film];

/** Where all windows of the browser note the time of the last input. */
const place = "last_input";
const noteEvery = 1000;

/** Timers stand still while a computer sleeps. Short ones end soon after it wakes. */
const lookEvery = 5000;

/** Signs a member out who is idle in all windows. The time begins with their first input. */
export class AutoLogoutListener {
  handler?: (event: Event) => void;
  private timer?: number;
  private lastInput = 0;
  private isWarned = false;
  private isOver = false;

  registerWindowListeners(): void {
    this.handler = (event) => {
      if (event.type === film && document.hidden) return;
      // Nobody has been here for so long. Another window may still have been in use.
      if (this.lastInput > 0 && Date.now() - this.lastInput >= NOTIFY_USER_AT + AUTO_LOGOUT_AT) this.look();
      if (!this.isOver) {
        this.resetTimer();
        return;
      }
      // Whoever comes now may be somebody else.
      event.stopImmediatePropagation();
      if (!event.type.startsWith("touch")) event.preventDefault();
    };
    // In the capture phase, because screens may stop an event from bubbling.
    for (const input of inputs) window.addEventListener(input, this.handler, true);
  }

  deregisterWindowListeners(): void {
    for (const input of inputs) if (this.handler) window.removeEventListener(input, this.handler, true);
  }

  resetTimer(): void {
    if (Date.now() - this.lastInput >= noteEvery) this.note();
    this.lastInput = Date.now();
    this.isWarned = false;
    if (!this.timer) this.look();
  }

  private note(): void {
    put(allowedLocalStore(), place, String(Date.now()));
  }

  /** Milliseconds since the last input in whatever window. */
  private idleTime(): number {
    const time = Date.now() - Math.max(this.lastInput, Number(allowedLocalStore()?.getItem(place)));
    if (time >= 0) return time;
    // The clock has been set back. The old time would keep the session until the clock reaches it again.
    this.lastInput = Date.now();
    this.note();
    return 0;
  }

  private look(): void {
    if (this.isOver) return;
    clearTimeout(this.timer);
    const rest = NOTIFY_USER_AT - this.idleTime();
    if (rest <= -AUTO_LOGOUT_AT) {
      this.signOut();
      return;
    }
    if (rest <= 0 && !this.isWarned) this.launchModal();
    // The member works in another window.
    if (rest > 0 && this.isWarned) ZELTO.store.dispatch(hideModal());
    this.isWarned = rest <= 0;
    const next = rest > 0 ? rest : rest + AUTO_LOGOUT_AT;
    this.timer = window.setTimeout(() => this.look(), Math.min(next, lookEvery));
  }

  /** Without a network the session stays, and so does the page, unseen: then it is tried again. */
  private signOut(): void {
    this.isOver = true;
    document.body.classList.add("signedOut");
    this.timer = window.setTimeout(() => this.signOut(), AUTO_LOGOUT_AT);
    ZELTO.appRouter.trigger("route:logout");
  }

  launchModal(): void {
    const notice = { title: "", body: t("log_out_message"), buttonText: t("dismiss"), buttonFunc: hideModal };
    ZELTO.store.dispatch(openModal("CONFIRM", notice));
  }
}
