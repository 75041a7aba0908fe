/*
 * Lets the controls in the list's header start, narrow or refresh a list. The text filters and the
 * folder select go through startSoon, which waits for a pause and then asks the collection for a
 * new list; tabs and search options change the address through the router; read and unread refresh
 * the present list. The delayed filters share one timer, so a later one replaces an earlier one.
 * When a place opens, setFolderFilter cancels that timer and resets the controls.
 */
import { filterLoopList } from "app/_actions/searchActions";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tellFailure } from "app/_helpers/tellFailure";
import { isIE9 } from "app/_helpers/y/platform";
import { getNewListParams, type ListChoice } from "./filteredList";
import type { Kind, PostListViewBase } from "./PostListViewBase";

/** Milliseconds from the last key to the request, so that quick typing makes only one. */
const pause = 150;

/**
 * Lists of these kinds get no read and unread controls. The arrays are of unknown so that
 * includes() accepts any kind of list.
 */
const typedKinds: unknown[] = ["events", "tickets", "tasks", "targeted", "searchResults"];
const withoutMarks: unknown[] = ["members", "loops", "drafts", "realtime"];

/**
 * The parameters are stored as well as navigated to, because the tabs build their next address
 * from the stored ones.
 */
const openSearch = (parameters: string) => {
  ZELTO.appRouter.lastSearchParams = parameters;
  ZELTO.appRouter.navigate(`/search${parameters}`, { trigger: true });
};

/** The controls above the list, and the lists that they start. */
export const withFilters = <Base extends Mixable<PostListViewBase>>(base: Base) =>
  class extends base {
    filterTimer: number | undefined;

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #markAsRead": this.markAllRead,
        "tap #viewAll": this.viewAll,
        "tap #emptyShowAllPosts": this.viewAll,
        "tap #showAllPosts": this.viewAll,
        "tap #viewUnread": this.viewUnread,
        "tap #priorityTab": this.loadPriority,
        "tap #allUpdatesTab": this.loadAllUpdates,
        "tap #relevanceTab": this.loadRelevant,
        "tap #recentTab": this.loadRecent,
        "tap #highlightToggle": this.loadHighlights,
        "input #memberAutoField": this.filterMembers,
        "input #loopAutoField": this.filterLoops,
        // "input" and not "keyup": keys that only move the cursor must not search again.
        "input #listSearch input": this.filterPosts,
        "change #curLoopFolder": this.filterPostList,
        "tap #addMbrHeadBtn": this.addMember,
        "tap #loopPublicSearch": () => this.loopsToPublic(),
        "tap #loopMySearch": this.loopsToMine,
        "tap .searchTags": this.openSearch,
        "tap .refineSearchButtonRound": this.toggleSearch,
        "tap #postListFilter": this.toggleSearch,
        "tap #listQuickFilterClear": this.clearFilter,
      };
    }

    // The quick filter and the folder select

    getSelectedDropdownAttributes(event?: JQuery.TriggeredEvent): ListChoice {
      // A change event brings the select itself; other callers pass no event and it is looked up.
      // If there is no select, the choice counts as "0", all folders.
      const select = (event?.target ?? this.$("#curLoopFolder")[0]) as HTMLSelectElement | undefined;
      const { type, id, filter, formtype } = select?.selectedOptions[0]?.dataset ?? {};
      return {
        optionValue: select?.value ?? "0",
        optionType: type,
        optionId: id,
        filterValue: filter,
        formType: formtype,
        quickSearchInputValue: String(this.$("#listQuickFilter").val() ?? ""),
      };
    }

    /**
     * Drops the event on purpose: its target is the text field, which
     * getSelectedDropdownAttributes would take for the select.
     */
    filterPosts(): void {
      this.filterPostList();
    }

    filterPostList(event?: JQuery.TriggeredEvent): void {
      const choice = this.getSelectedDropdownAttributes(event);
      this.$("#listQuickFilterClear").toggle(choice.quickSearchInputValue !== "");
      // The choice is read now, but the room and the present kind only when the timer fires.
      this.startSoon(() => getNewListParams(choice, ZELTO.appRouter.currentLoop, this.collection.loopId));
    }

    clearFilter(): void {
      // Setting the value from code fires no input event, so the filter has to be started by hand.
      this.$("#listQuickFilter").val("").trigger("focus");
      this.filterPostList();
    }

    /**
     * Keys at 0, 100 and 200 ms lead to one request, at about 350 ms. The list is passed as a
     * function so that it can be worked out at that moment.
     */
    startSoon(list: () => [kind: Kind, folder?: number | string | false, query?: string]): void {
      clearTimeout(this.filterTimer);
      const place = ZELTO.appRouter.currentLoop;
      this.filterTimer = window.setTimeout(() => {
        // A member who has gone elsewhere meanwhile wants the list of that place.
        if (place === ZELTO.appRouter.currentLoop) this.collection.newList(...list());
      }, pause);
    }

    /** The header may be drawn before the service has told the room's folders, and others may change them. */
    override offerFolders(): void {
      const [select] = this.$("#curLoopFolder") as JQuery<HTMLSelectElement>;
      const [all, ...former] = select?.options ?? [];
      // Only numbered rooms go on: "notifications" becomes NaN, which is not greater than 0, and
      // home with its 0 stops here too.
      if (!select || !all || !(Number(ZELTO.appRouter.currentLoop) > 0)) return;
      const fresh = document.createElement("select");
      fresh.innerHTML = `${all.outerHTML}${this.generateDropdownOptions()}`;
      // The detached select makes the browser write the new markup in its own way, so that both
      // sides can be compared as text. If they are equal, the select and its choice are left
      // alone.
      if (fresh.innerHTML === select.innerHTML) return;
      const chosen = former.find((option) => option.selected);
      // Options that are moved out of a select one by one are each chosen in turn, and the last one would stay so.
      select.innerHTML = fresh.innerHTML;
      // Without a choice among the former folder options, "all folders" was chosen, and that
      // option is still the first.
      if (!chosen) return;
      // The value alone is not enough: "upcomingEvents" can stand for room 12 ("upcomingEvents
      // loops 12") and for a folder ("upcomingEvents folders 1201").
      const nameOf = ({ value, dataset }: HTMLOptionElement) => `${value} ${dataset.type} ${dataset.id}`;
      const same = [...select.options].find((option) => nameOf(option) === nameOf(chosen));
      // If the chosen option is gone, the select falls back to all folders, and the list must
      // follow it.
      if (same) same.selected = true;
      else this.filterPostList();
    }

    /** Called when a place is opened and its list begins. Resets the folder select and the quick filter. */
    setFolderFilter(folder: unknown = 0, alternative?: string): void {
      if (ZELTO.appRouter.keepsList) return;
      const select = this.$("#curLoopFolder")[0] as HTMLSelectElement | undefined;
      const options = [...(select?.options ?? [])];
      // Folders of events or tickets have several options, of which the first one lists the whole folder.
      const offering = (value?: string) =>
        options.find((option) => option.value === value) ??
        options.find(({ dataset }) => dataset.type === "folders" && dataset.id === value);
      // False, undefined and an empty text all become "0", the value of "all folders".
      const own = offering(String(folder || 0));
      // The alternative counts only if the folder's own option is selected already. If none is
      // given, nothing is found and the selection stays.
      const chosen = own?.selected ? offering(alternative) : own;
      if (chosen) chosen.selected = true;
      // A filter still waiting would replace the list just opened. The check in startSoon does not
      // stop it when the same place is opened again.
      clearTimeout(this.filterTimer);
      this.$("#listQuickFilter").val("");
      this.$("#listQuickFilterClear").hide();
      // Has to come after the option is chosen, because offerUnread reads the select's value.
      this.offerUnread(this.collection.loopId);
      ZELTO.subHeader.listDetailsToggle(1);
    }

    override toggleListFilter(kind?: string): void {
      this.$("#listFilter").css("display", kind ? "flex" : "none");
      this.$("#listFolderFilterContainer").toggle(kind === "loop");
    }

    // Read and unread

    override offerUnread(kind: Kind): void {
      const { currentLoop: place } = ZELTO.appRouter;
      const isMarked = ![...typedKinds, ...withoutMarks].includes(kind);
      // A kind of false means the list of one folder: it can show the controls, but without the
      // button that marks everything read.
      this.onAllFolders = isMarked && kind !== false ? 1 : 0;
      if (this.onAllFolders) this.showUnreadButton = 1;
      const hasTypedFolders = ["event", "help_desk"].some((type) => ZELTO.loopView.isTypeLikeEnable(place, type));
      const isWholeRoom = this.$("#curLoopFolder").val() === "0";
      // In a room with events or tickets, the controls appear only while all folders are chosen.
      if (!isMarked || (hasTypedFolders && !isWholeRoom)) this.hideReadUnread();
      else this.showReadUnread(kind !== false);

      const { unreadOnly } = this.collection;
      for (const [id, isChosen] of Object.entries({ viewAll: !unreadOnly, viewUnread: Boolean(unreadOnly) })) {
        this.$(`#${id}`).toggleClass("selected", isChosen).attr("aria-pressed", String(isChosen));
      }
    }

    showReadUnread(withMarkAll = true): void {
      // Finishes a fade still running from markAllRead, whose end would otherwise hide the row
      // again.
      this.$("#listFilterFirstRow").stop(true, true).css("display", "flex");
      this.$("#markAsRead").toggle(withMarkAll);
    }

    hideReadUnread(): void {
      this.$("#listFilterFirstRow").hide();
    }

    viewAll(): void {
      // The flag is kept on the collection, where offerUnread finds it to show which button is
      // pressed.
      this.collection.unreadOnly = 0;
      this.collection.refreshList();
    }

    viewUnread(): void {
      this.collection.unreadOnly = 1;
      this.collection.refreshList(1);
    }

    markAllRead(): void {
      // Disabled until the answer comes, so that a second tap sends no second request. Rows and
      // records are marked only on success; a failure leaves them unchanged.
      const button = this.$("#markAsRead").prop("disabled", true);
      const { postPages } = this.collection;
      ZELTO.posts
        .markAllRead()
        .done(() => {
          // The records have to be marked too, because they draw the list when it is opened again.
          for (const record of postPages.flat()) record.set({ read: 1, viewed: 1 });
          this.$(".postListItem").addClass("postListRead");
          // The notice about new posts is placed below the header, which has just become smaller.
          this.$("#listFilterFirstRow").fadeOut(200, () => this.showUpdateNotice(this.updateNeeded));
        })
        .fail(tellFailure)
        .always(() => button.prop("disabled", false));
    }

    // Tabs of the inbox and of search results

    loadPriority(): void {
      ZELTO.appRouter.navigate("/notifications/?type=priority", { trigger: true });
    }

    loadAllUpdates(): void {
      ZELTO.appRouter.navigate("/notifications/?type=detailed", { trigger: true });
    }

    loadRelevant(): void {
      // Removing the parameter before adding it keeps it from piling up with repeated taps.
      openSearch(`${ZELTO.appRouter.lastSearchParams.replace("&adv_sort_relevance=1", "")}&adv_sort_relevance=1`);
    }

    loadRecent(): void {
      openSearch(ZELTO.appRouter.lastSearchParams.replace(/&adv_sort_relevance=[01]/g, ""));
    }

    loadHighlights(): void {
      const { lastSearchParams } = ZELTO.appRouter;
      const parameters = isIE9 ? location.hash.replace("#search", "") : lastSearchParams;
      const isOff = parameters.indexOf("&adv_no_highlight") > 0;
      // A toggle: "?q=a" becomes "?q=a&adv_no_highlight=1", and the next tap takes the parameter
      // away again.
      openSearch(isOff ? parameters.replace("&adv_no_highlight=1", "") : `${parameters}&adv_no_highlight=1`);
    }

    openSearch(): void {
      ZELTO.appRouter.lastSearchParams = ZELTO.savedSearch.lastParams;
      ZELTO.searchView.openTray();
    }

    toggleSearch(): void {
      // Without the new search, a tap does something only in search results, where it opens the
      // tray with the saved parameters.
      if (ZELTO.appSettings?.new_search_active) ZELTO.store.dispatch(filterLoopList());
      else if (ZELTO.appRouter.currentLoop === "searchResults") this.openSearch();
    }

    // Members and rooms

    filterMembers(): void {
      const words = encodeURIComponent(String(this.$("#memberAutoField").val()));
      // The words are fixed at the key press, while the room is read when the timer fires.
      this.startSoon(() => ["members", ZELTO.appRouter.currentLoop, `q=${words}`]);
    }

    addMember(): void {
      ZELTO.appRouter.navigate(`/rooms/${ZELTO.appRouter.currentLoop}/edit?page=4`, { trigger: true });
    }

    filterLoops(): void {
      const words = encodeURIComponent(String(this.$("#loopAutoField").val()));
      // The class on the tab is the only record of the choice; unless the public tab is selected,
      // my=1 is sent.
      const mine = this.$("#loopPublicSearch").hasClass("selected") ? 0 : 1;
      this.startSoon(() => ["loops", false, `q=${words}&my=${mine}`]);
    }

    /**
     * The class must move before filterLoops reads it. The tap handler calls this without its
     * event, which would otherwise count as `mine`.
     */
    loopsToPublic(mine?: 1): void {
      this.$("#loopSearchSelect .selected").removeClass("selected");
      this.$(mine ? "#loopMySearch" : "#loopPublicSearch").addClass("selected");
      this.filterLoops();
    }

    loopsToMine(): void {
      this.loopsToPublic(1);
    }
  };
