/*
 * Draws the member's notification settings and saves each choice as soon as it is made. Every
 * handler works out the saved and the new value, and a `show` function that puts a given value
 * into the page and into the object's state. `saveChoice` receives these together with the request
 * to send. The record in `ZELTO.notificationSettings.data` is the common source for drawing, for
 * greying out ticks and for the next choice, so `show` has to keep it up to date.
 */
import { saveChoice } from "app/_helpers/saveChoice";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Flag } from "app/types/flags";
import type { GlobalNotificationSwitch, NotificationWays } from "app/types/inbox";
import jQuery from "jquery";
import { drawSettings } from "./drawing";
import { NotificationSettingsBase } from "./NotificationSettingsBase";
import { turnSwitch } from "./turnSwitch";

type Way = keyof NotificationWays;

const rows = { push: "#globalPushNotify", email: "#globalEmailNotify" };
/**
 * Ticks for e-mail have no class of their own; they are those without "push". `wayOf` follows the
 * same rule.
 */
const checks = { push: ".blueCheck.push", email: ".blueCheck:not(.push)" };

/** Messages for a tap on a tick that has no effect, because the switch for all notifications of its way is off. */
const overruled = {
  push: "All push notifications are currently off. Turn them on to receive push messages for this action.",
  email: "All email notifications are currently off. Turn them on to receive emails for this action.",
};

const wayOf = (element: Element): Way => (element.classList.contains("push") ? "push" : "email");
const toFlag = (isOn: unknown): Flag => (isOn ? 1 : 0);

/** The settings beside the inbox: the events that the member is notified of, and the ways. */
export class NotificationSettings extends NotificationSettingsBase {
  /**
   * The inherited handlers come first, so an entry here with the same key replaces the inherited
   * one.
   */
  override handlers() {
    return {
      ...super.handlers(),
      "tap .blueCheck": this.toggleAction,
      "tap #notificationSettings .toggleSwitch": this.toggleAll,
      "change #chatInactiveDropdown": this.chooseDelay,
      "change #languageDropdown": this.chooseLanguage,
    };
  }

  private get record() {
    return ZELTO.notificationSettings.data;
  }

  /**
   * A language chosen on this screen goes first, because the one in `ZELTO` is not changed by
   * saving and would bring back the former choice at the next drawing.
   */
  private get language(): string {
    return this.chosenLanguage || (ZELTO.userLanguageCombined ?? "");
  }

  override render(): this {
    this.$el.html(drawSettings(this.record, this.language));
    // Needs the ticks in the page, so it must come after the drawing.
    this.disableStuff();
    return this;
  }

  /**
   * Greys out the ticks that have no effect because of a global switch. With a name and a value, only those of one
   * switch are changed; otherwise the record decides.
   */
  override disableStuff(name?: GlobalNotificationSwitch, value?: unknown): void {
    for (const way of ["push", "email"] as const) {
      const global: GlobalNotificationSwitch = `global_${way}`;
      if (name && name !== global) continue;
      // `Number` makes the text "0" count as off, just like 0 and a missing value. With the name
      // "global_push" and the value 0, the push ticks turn grey and those for e-mail are left
      // alone.
      this.$(checks[way]).toggleClass("disabled", !Number(name ? value : this.record[global]));
    }
  }

  /** Turns all push or all e-mail notifications on or off. */
  override switchAll(name: GlobalNotificationSwitch, value: Flag): void {
    const way = name === "global_push" ? "push" : "email";
    const show = (flag: Flag) => {
      this.record[name] = flag;
      // If the switch is not in the page, the record and the ticks are still brought up to date.
      const [element] = this.$(`${rows[way]} .toggleSwitch`);
      if (element) turnSwitch(element, Boolean(flag));
      this.disableStuff(name, flag);
    };
    // The saved value is read here, before `show` can overwrite it in the record.
    this.save(name, toFlag(this.record[name]), value, show);
  }

  private save<Value>(name: string, saved: Value, value: Value, show: (value: Value) => void): void {
    const save = (sent: Value) => ZELTO.notificationSettings.changeSetting(name, sent);
    saveChoice({ name: `notifications ${name}`, saved, value, save, show });
  }

  private toggleAction({ currentTarget }: JQuery.TriggeredEvent): void {
    const action = currentTarget.dataset.name as "likes";
    const way = wayOf(currentTarget);
    // The message does not end the method: the tap still changes the tick and saves the choice.
    if (!Number(this.record[`global_${way}`])) {
      errorMsg(overruled[way]);
      this.pointOut(rows[way]);
    }
    const show = (flag: Flag) => {
      // Changes one way and keeps the other: { push: 1, email: 0 } becomes { push: 1, email: 1 }
      // after a tap on e-mail. An action without a record starts with both at 0.
      this.record[action] = { push: 0, email: 0, ...this.record[action], [way]: flag };
      this.$(checks[way])
        .filter(`[data-name="${action}"]`)
        .toggleClass("checked", flag === 1)
        .attr("aria-checked", String(flag === 1));
    };
    const isOn = currentTarget.classList.contains("checked");
    // The setting's name joins action and way, such as "likes_email".
    this.save(`${action}_${way}`, toFlag(isOn), toFlag(!isOn), show);
  }

  private pointOut(row: string): void {
    const pale = { backgroundColor: "var(--theme-color-a-soft)" };
    const [staying, fading] = [1200, 8000];
    // The colour holds for 1200 of 9200 ms, an offset of about 0.13, and then fades for 8 seconds.
    // The empty last keyframe leads back to the row's own colour.
    this.$(row)[0]?.animate([pale, { ...pale, offset: staying / (staying + fading) }, {}], staying + fading);
  }

  private toggleAll({ currentTarget }: JQuery.TriggeredEvent): void {
    const name: GlobalNotificationSwitch = `global_${wayOf(currentTarget)}`;
    // Turning off goes through the modal first, while turning on is saved directly.
    if (Number(this.record[name])) ZELTO.notificationsModal.start(name);
    else this.switchAll(name, 1);
  }

  private chooseDelay({ currentTarget }: JQuery.TriggeredEvent): void {
    const show = (minutes: number) => {
      this.record.inactiveChatMsg = minutes as 0;
      this.$("#chatInactiveDropdown").val(String(minutes));
    };
    // The dropdown gives text, so both values are made numbers to be of one type.
    this.save("inactiveChatMsg", Number(this.record.inactiveChatMsg), Number(currentTarget.value), show);
  }

  /** Saves the language. It applies when the member next changes the screen, because the page is then loaded anew. */
  private chooseLanguage({ currentTarget }: JQuery.TriggeredEvent): void {
    const save = (language_code: string) =>
      jQuery.ajax({ url: "/members/0/language", method: "PUT", data: { language_code } }).then(() => {
        // Set only once the request has succeeded, so a failed one causes no reload.
        ZELTO.appRouter.silentReload = 1;
      });
    const show = (language: string) => {
      this.chosenLanguage = language;
      this.$("#languageDropdown").val(language);
    };
    // Calls `saveChoice` directly, because the language has its own address and does not go
    // through `changeSetting`.
    saveChoice({ name: "language", saved: this.language, value: currentTarget.value, save, show });
  }
}
