/*
 * Draws the header above search results and lets the member subscribe to the search shown there.
 * The header element itself holds the state: its data-id tells whether the search is saved, its
 * class "subscribed" whether the subscription is on. toggle() reads both, then either switches a
 * saved search or goes on to nameSearch(), which saves a new one. The button is marked before the
 * service has answered, so each way out of the dialogs has to take the mark back.
 */
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import "app/_css/search/results-header.css";
import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { saveChoice } from "app/_helpers/saveChoice";
import type { SearchTerm } from "app/_helpers/searchTerms";
import { confirmMsg } from "app/_helpers/y/feedback";
import { toTitleCase } from "app/_helpers/y/format";
import type { ListAnswer } from "app/types/lists";
import jQuery from "jquery";

/** A tag above the results. Search words are shown without a name. */
function tagOf({ name, nameVal, color }: SearchTerm) {
  const isWords = !name || name.includes("term");
  // A filter without a value shows its name alone, and search words show their value alone.
  const text =
    isWords || !nameVal
      ? html`<span class="searchTagOne">${isWords ? nameVal : name}</span>`
      : html`<span class="searchTermKey">${name}</span> <span class="searchTermVal">${nameVal}</span>`;
  const ink = isWords && html`; color: var(--theme-text-a)`;
  return html`<button type="button" class="searchTags" style="background-color: ${color || "#ccc"}${ink}">${text}</button>`;
}

/**
 * The header above search results: the search's words and filters, and the button to save the search and subscribe to
 * it.
 */
export class SavedSearch extends View {
  /** The search whose results are shown. It is read by the search tray. */
  lastParams = "";

  constructor() {
    super({ el: "#postListView" });
  }

  override handlers() {
    return { ...super.handlers(), "tap #savedSearchSubscribe": this.toggle };
  }

  /**
   * Merges the highlights into those kept by the router, post by post. Earlier highlights of a
   * post stay unless the answer has the same key, in which case the newer one wins.
   */
  storeHighlights({ file_highlights = {}, search_total }: ListAnswer): void {
    const { lastFileHighlights } = ZELTO.appRouter;
    for (const [post, highlights] of Object.entries(file_highlights)) {
      lastFileHighlights[post] = { ...lastFileHighlights[post], ...highlights };
    }
    this.showTotal(search_total);
  }

  showSaved(answer: ListAnswer): void {
    // Kept for toggle(), which looks in it for the attachment filter.
    this.lastParams = ZELTO.appRouter.lastSearchParams;
    if (answer.saved_searches) this.showTermsResults(answer);
    if (!ZELTO.settings.get("tutorials.ss1")) ZELTO.settings.set("tutorials.ss1", 1).save();
    this.showTotal(answer.search_total);
  }

  private showTotal(total?: number): void {
    // A total of 0 or none at all leaves the text of the counter as it was.
    if (total)
      jQuery("#searchResultCnt")
        .text(t("search_total_return", { smart_count: total }))
        .hide()
        .fadeIn();
  }

  showTermsResults({ saved_searches }: ListAnswer): void {
    // A search that is not saved gets an empty data-id, which toggle() takes as the sign to ask
    // for a name.
    const { search_id = "", name = "", subscribed } = saved_searches ?? {};
    const tags = Object.values(ZELTO.searchView.searchQSplit()).map(tagOf);
    const title = name || t("subscribed_to_search");
    const state = `${subscribed ? "subscribed" : ""} ${search_id ? `searchSub${search_id}` : ""}`;
    const header = html`<div id="searchHeader" class="${state}" data-id="${search_id}" data-name="${name}">
      <button type="button" id="savedSearchSubscribe" title="${title}" aria-label="${title}" aria-pressed="${String(Boolean(subscribed))}"><i class="fa fa-rss" aria-hidden="true"></i></button>
      <div id="savedSearchTags"><button type="button" class="refineSearchButtonRound" title="Click to refine search" aria-label="Click to refine search"><i class="fa fa-filter" aria-hidden="true"></i></button>${tags}</div>
    </div>`;
    // The old header goes first, so that drawing twice does not leave two elements with the same
    // id.
    this.$("#searchHeader").remove();
    this.$("#postList").before(String(header));
  }

  /**
   * Sets the class and aria-pressed together. toggle() later reads the class as the current state.
   */
  private mark(header: JQuery, isOn: boolean): void {
    header.toggleClass("subscribed", isOn).find("#savedSearchSubscribe").attr("aria-pressed", String(isOn));
  }

  toggle(): void {
    const header = this.$("#searchHeader");
    const { id = "", name } = header[0]?.dataset ?? {};
    const { lastSearchQ } = ZELTO.appRouter;
    const isSubscribed = header.hasClass("subscribed");
    // A search that is saved already is only switched on again.
    if (id) {
      const show = (isOn: boolean) => this.mark(header, isOn);
      const save = (isOn: boolean) => ZELTO.subscribed.toSearch(id, isOn);
      // Gets the present state and its opposite, along with the ways to save and to show either
      // one.
      saveChoice({ name: `search ${id}`, saved: isSubscribed, value: !isSubscribed, save, show });
      return;
    }
    // Marked at once, before a name is given. Cancelling either dialog or a failed request removes
    // the mark.
    this.mark(header, true);
    const ask = () => this.nameSearch(name || toTitleCase(lastSearchQ));
    // Searches with this filter get a notice first, and the name is asked for only once that is
    // confirmed.
    if (!this.lastParams.includes("&adv_has")) {
      ask();
      return;
    }
    confirmMsg(
      "Notice on Attachment Searches",
      "Subscribing to searches with attachments is not support yet. It will notify you on matches to your search even if they don't contain attachments.",
      "Save",
      ask,
      "Cancel",
      () => this.mark(header, false),
    );
  }

  nameSearch(proposed: string): void {
    const header = this.$("#searchHeader");
    // The header and the address are read when the dialog opens, so the search that gets saved is
    // the one the member was looking at, even if the list changes before the name is confirmed.
    const params = ZELTO.postList.urlQuery;
    const giveUp = () => this.mark(header, false);
    const save = (name: string) => {
      // Disabled while the request runs, so that a second tap cannot save the search twice. It is
      // enabled again after success and failure alike.
      const button = header.find("#savedSearchSubscribe").prop("disabled", true);
      // The name is proposed again if the service refuses the search.
      header.attr("data-name", name);
      jQuery
        .ajax({ url: "/saved_searches", method: "POST", data: { params, name, subscribed: 1 }, error: tellFailure })
        .done(({ search_id }: { search_id: number }) => {
          // If the member has opened another list by now, that list stays.
          if (ZELTO.appRouter.currentLoop !== "searchResults" || !header[0]?.isConnected) return;
          // With the id in place, the next tap switches this search on or off and does not create
          // another.
          header.addClass(`searchSub${search_id}`).attr("data-id", search_id);
          ZELTO.appRouter.navigate("/subscribed", { trigger: true });
        })
        .fail(giveUp)
        .always(() => button.prop("disabled", false));
    };
    confirmMsg("Subscribe to Search", "Name this search", "Save", save, "", giveUp, proposed);
  }
}

declare global {
  interface Zelto {
    savedSearch: SavedSearch;
  }
}
