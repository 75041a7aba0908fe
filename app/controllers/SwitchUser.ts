import { t } from "app/_helpers/translator";
import "app/_css/client-main/switch-user.css";
import { PushNotificationService } from "app/_classes/PushNotificationService";
import { View } from "app/_classes/View";
import { actAs, isActing, returnToSelf } from "app/_helpers/actAsMember";
import { html } from "app/_helpers/html";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { userAvatar } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import type { Person } from "app/types/people";

/**
 * A list of the members that the user can act as. The frame has no button for it, because the member's own menu offers
 * them, too: the list opens from an element "suToggle" that an organisation adds to its page. Member pages use this
 * view for switching as well.
 */
export class SwitchUser extends View {
  constructor() {
    super({ el: "#client" });
  }

  /** 1 while the list is open. */
  get vis(): 0 | 1 {
    return this.$("#suToggle").attr("aria-expanded") === "true" ? 1 : 0;
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #suToggle": this.toggle,
      "tap #suX": () => closePopup(),
      "tap .suTo, #suToProfiles": this.switchUser,
      "tap #suExit": this.suExit,
    };
  }

  /** Draws the list anew, because its members may have changed. */
  show(): void {
    const { managers } = ZELTO;
    if (flags.isNative || (managers.length === 0 && !isActing())) return;
    if (this.vis) closePopup();
    const members = managers
      .toJSON()
      .map(
        (member: Person) =>
          html`<button type="button" class="suTo" data-id="${member.user_id}">${userAvatar(member, 30, 30, "suAvatar")}<span>${member.display_user_name}</span></button>`,
      );
    const menu = html`<div id="suMenu" class="popupList">
      <div id="suMenuHead">Switch User<button type="button" id="suX" class="iconButton" aria-label="${t("cancel_send")}">&times;</button></div>
      ${isActing() && html`<button type="button" id="suExit">&lsaquo; Return to your account</button>`}
      ${members}
    </div>`;
    this.$("#suMenu").remove();
    this.$el.append(String(menu));
  }

  private toggle(event: JQuery.TriggeredEvent): void {
    event.stopPropagation();
    this.suToggle();
  }

  /** Opens or closes the list; with 1, it is only closed. */
  suToggle(force?: 1): void {
    const [button] = this.$("#suToggle");
    if (force || !button) {
      if (this.vis) closePopup();
      return;
    }
    const menu = this.$("#suMenu").css("left", this.$(".navAvatar").offset()?.left ?? 0);
    togglePopup(menu, button);
  }

  switchUser({ currentTarget }: JQuery.TriggeredEvent): void {
    PushNotificationService.deregisterDevice();
    actAs(currentTarget.dataset.id);
  }

  suExit(): void {
    PushNotificationService.deregisterDevice();
    returnToSelf();
  }
}

declare global {
  interface Zelto {
    suView: SwitchUser;
  }
}
