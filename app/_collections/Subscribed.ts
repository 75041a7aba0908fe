/*
 * Holds the member's subscriptions and redraws the settings view through `draw`; the other methods
 * each send one request, hand back its jqXHR and leave the held data as it is.
 */
import { tellFailure } from "app/_helpers/tellFailure";
import { SubscribeItem } from "app/_models/SubscribeItem";
import type { Subscriptions } from "app/types/inbox";
import jQuery from "jquery";
import { DataHolder } from "./DataHolder";

/** The address for following a hashtag, or for ending that. */
export const hashtagAddress = (query: string) => `/subscribed/${ZELTO.store.getState().userSettings.user_id}?${query}`;

/** The member's subscriptions. */
export class Subscribed extends DataHolder<Subscriptions> {
  static {
    Subscribed.prototype.model = SubscribeItem;
    Subscribed.prototype.resource = "subscribed";
  }

  protected override draw(): void {
    ZELTO.subscribeSettingsView.render();
  }

  toHashtag(hashtag: string, on: unknown): JQuery.jqXHR {
    // Encoding keeps an ampersand inside the tag, and ending a subscription adds a mark: `R&D`
    // with `on` 0 gives `hash_tag=R%26D&is_member_hashtag=1`.
    const url = hashtagAddress(`hash_tag=${encodeURIComponent(hashtag)}${on ? "" : "&is_member_hashtag=1"}`);
    return jQuery.ajax({ url, method: on ? "POST" : "DELETE" });
  }

  toSearch(searchId: number | string, on: unknown): JQuery.jqXHR {
    // `on` may be any truthy or falsy value, so it is turned into 1 or 0.
    const data = { subscribed: on ? 1 : 0 };
    return jQuery.ajax({ url: `/saved_searches/${searchId}`, method: "PUT", data });
  }

  deleteSearch(searchId: number | string): JQuery.jqXHR {
    return jQuery.ajax({ url: `/saved_searches/${searchId}`, method: "DELETE", error: tellFailure });
  }
}

declare global {
  interface Zelto {
    subscribed: Subscribed;
  }
}
