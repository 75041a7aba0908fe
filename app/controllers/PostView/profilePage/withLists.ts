/*
 * Replaces the short beginning of a list with the longer one from the service. The `type` on the
 * tapped button decides the path, the record to read from the answer and how the rows look.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import { listNamed, listRows } from "app/_templates/post-view/profile/profileLists";
import jQuery from "jquery";
import type { ProfilePageBase } from "./ProfilePageBase";

/** Loads the rest of a list, of which the page only has the beginning. */
export const withLists = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .moreProfileList": this.moreProfileList };
    }

    private async moreProfileList({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
      const button = jQuery(currentTarget);
      const { type } = currentTarget.dataset;
      const { path, record } = listNamed(type);
      // Taken before the request, so that it belongs to the visit in which the button was tapped.
      const signal = whileHere();
      // Kept because the spinner overwrites it, and a failure has to put it back.
      const text = button.text();
      const spinner = html`<i class="fa fa-spinner fa-spin" role="img" aria-label="Loading..."></i>`;
      button.prop("disabled", true).html(String(spinner));
      try {
        const address = `/${path}/${this.userId}/profiles.json?limit=1000`;
        const answer = await requestOrThrow<Record<string, unknown[]>>(address, { signal });
        // The button goes away with the rest of its parent's content, so only a failure has to
        // enable it again. An answer without the record counts as an empty list.
        button.parent().html(String(html`${listRows(type, answer[record] ?? [])}`));
      } catch (failure) {
        // A request that ended because the member left is no failure to tell, and its button needs
        // no repair.
        if (signal.aborted) return;
        button.prop("disabled", false).text(text);
        tellFailure(failure);
      }
    }
  };
