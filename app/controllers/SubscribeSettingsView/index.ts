import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { saveChoice } from "app/_helpers/saveChoice";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import jQuery from "jquery";

const body = screenBody(() => import("./body"));

/** The member's subscriptions: saved searches, rooms with their folders, and other members. */
export class SubscribeSettingsView extends View {
  constructor() {
    super({ el: "#infoViewContent" });
    // A single tap may change many toggles, and a refusal by the service changes them back. The titles are set once
    // after all of these changes.
    const nameSoon = () => queueMicrotask(() => this.nameToggles());
    this.listenTo(ZELTO.loops, "change:subscribed_to_loop", nameSoon);
    this.listenTo(ZELTO.folders, "change:subscribed_to_folder", nameSoon);
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .memberLink": this.openMember,
      "tap #subscribeSettings .subscribeButton": this.toggle,
      "tap .deleteSearch": this.deleteSearch,
    };
  }

  private get toggles(): JQuery {
    return this.$("#subscribeSettings .subscribeButton");
  }

  override render(): this {
    const here = whileHere();
    body.into(this.el, ({ drawSubscriptions }) => {
      // The pane belongs to another screen if the member has moved on.
      if (here.aborted) return;
      this.takeOver();
      this.$el.html(drawSubscriptions(ZELTO.subscribed.data));
      this.nameToggles();
    });
    return this;
  }

  /** Updates the records of rooms and folders, which may be older than the subscriptions that have just arrived. */
  private takeOver(): void {
    for (const { loop_id, loop_subscribed, folders = [] } of ZELTO.subscribed.data.loops ?? []) {
      ZELTO.loops.get(loop_id)?.set("subscribed_to_loop", loop_subscribed);
      for (const { folder_id, folder_subscribed } of folders) {
        ZELTO.folders.get(folder_id)?.set("subscribed_to_folder", folder_subscribed);
      }
    }
  }

  private nameToggles(): void {
    for (const toggle of this.toggles) {
      const isOn = toggle.classList.contains("subscribed");
      toggle.title = t(isOn ? "unsubscribe" : "subscribe");
      toggle.setAttribute("aria-pressed", String(isOn));
    }
  }

  private openMember({ currentTarget }: JQuery.TriggeredEvent): void {
    ZELTO.appRouter.navigate(`/members/${currentTarget.dataset.id}/profiles`, { trigger: true });
  }

  private toggle({ currentTarget }: JQuery.TriggeredEvent): void {
    const toggle: HTMLElement = currentTarget;
    const { id = "", loopId = id } = toggle.dataset;
    const isKind = (kind: string) => toggle.classList.contains(kind);
    const isOn = !isKind("subscribed");
    const { folders, profiles, subscribed } = ZELTO;
    if (isKind("loop")) folders.subscribeToFolder(0, id, isOn);
    else if (isKind("folder")) folders.subscribeToFolder(id, loopId, isOn);
    else if (isKind("member"))
      this.follow(`member ${id}`, `.subscribeButton.member[data-id="${id}"]`, isOn, (now) =>
        profiles.memberSubscribe(id, now),
      );
    else if (isKind("savedSearches"))
      this.follow(`search ${id}`, `.searchSub${id}`, isOn, (now) => subscribed.toSearch(id, now));
    else this.follow(`hashtag ${id}`, toggle, isOn, (now) => subscribed.toHashtag(id, now));
    this.nameToggles();
  }

  private follow(
    name: string,
    toggles: string | HTMLElement,
    isOn: boolean,
    save: (isOn: boolean) => JQuery.jqXHR,
  ): void {
    const show = (now: boolean) => {
      jQuery(toggles as string).toggleClass("subscribed", now);
      this.nameToggles();
    };
    saveChoice({ name, saved: !isOn, value: isOn, save, show });
  }

  /** Deletes a search. Its row is only removed when the service has agreed. */
  private deleteSearch({ currentTarget }: JQuery.TriggeredEvent): void {
    const { id } = currentTarget.dataset;
    const row: HTMLElement = currentTarget.closest(".searchSubscribes");
    const fade = (isLeaving: boolean) => {
      row.inert = isLeaving;
      row.classList.toggle("leaving", isLeaving);
    };
    fade(true);
    ZELTO.subscribed.deleteSearch(id).then(
      () => {
        jQuery(`.searchSub${id}`).removeClass("subscribed");
        jQuery(row).slideUp(() => row.remove());
      },
      () => fade(false),
    );
  }
}

declare global {
  interface Zelto {
    subscribeSettingsView: SubscribeSettingsView;
  }
}
