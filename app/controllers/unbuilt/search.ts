/*
 * Stands in for search: the tray opens and closes but no form is loaded, while splitting a query
 * into its terms already works. Saved searches ignore the answers they are given.
 */
import { type SearchTerm, searchTerms } from "app/_helpers/searchTerms";
import type { ListAnswer } from "app/types/lists";
import { UnbuiltTray } from "./nothing";

export class SearchView extends UnbuiltTray {
  constructor() {
    super("searchTray");
  }

  loadForm(_keepForm?: 1): void {}

  /**
   * An undefined query falls back to the router's last search; `null` skips that default and is
   * split as empty text.
   */
  searchQSplit(query = ZELTO.appRouter.lastSearchParams): Record<string, SearchTerm> {
    return searchTerms(query ?? "");
  }

  openTray(): void {
    ZELTO.headerControls.applyOpenTabStyle("#searchIcon");
    this.slide(true);
  }

  closeTray(): void {
    this.slide(false);
  }

  toggleTray(): void {
    if (this.trayOpened) this.closeTray();
    else this.openTray();
  }
}

export class SavedSearch {
  lastParams = "";

  showSaved(_answer: ListAnswer): void {}
  storeHighlights(_answer: ListAnswer): void {}
}

declare global {
  interface Zelto {
    searchView: SearchView;
    savedSearch: SavedSearch;
  }
}
