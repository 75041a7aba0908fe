import { hideModal, openModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";

/** Milliseconds without input until the member is warned, and from then until they are signed out. */
export const NOTIFY_USER_AT = 1_740_000;
export const AUTO_LOGOUT_AT = 60_000;

const inputs = ["click", "mousemove", "mousedown", "touchstart", "keypress"];

/** Signs an idle member out. The time begins with their first input. */
export class AutoLogoutListener {
  modalTimer?: number;
  logOutTimer?: number;
  handler?: () => void;

  registerWindowListeners(): void {
    this.handler = () => this.resetTimer();
    // In the capture phase, because screens may stop an event from bubbling.
    for (const input of inputs) window.addEventListener(input, this.handler, true);
  }

  deregisterWindowListeners(): void {
    for (const input of inputs) if (this.handler) window.removeEventListener(input, this.handler, true);
  }

  resetTimer(): void {
    clearTimeout(this.logOutTimer);
    clearTimeout(this.modalTimer);
    this.modalTimer = window.setTimeout(() => {
      this.launchModal();
      this.logOutTimer = window.setTimeout(() => {
        this.deregisterWindowListeners();
        ZELTO.appRouter.trigger("route:logout");
      }, AUTO_LOGOUT_AT);
    }, NOTIFY_USER_AT);
  }

  launchModal(): void {
    const notice = { title: "", body: t("log_out_message"), buttonText: t("dismiss"), buttonFunc: hideModal };
    ZELTO.store.dispatch(openModal("CONFIRM", notice));
  }
}
