import { type Page, Pages } from "app/_components/Lists/Pages";
import { html, type Markup } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { failureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import jQuery from "jquery";

export interface ListSource<Item> {
  /** Asks for what follows the first `offset` items that the service has sent. */
  load(offset: number, signal: AbortSignal): Promise<Page<Item>>;
  keyOf(item: Item): string | number;
  /** Nothing for one that is left out. */
  row(item: Item): Markup | "";
  /** Where no row came at all. */
  whenEmpty: string | Markup;
  /** The id of the element around the rows. */
  listId?: string;
}

/** Scroll positions are fractions where the screen is zoomed. */
const nearEnd = 11;

/**
 * Fills a box that scrolls with a list that comes page by page: the next page when the end is near, or the rows do not fill
 * the box. What is drawn stays as it is. It ends with the signal; another list in the same box has a signal of its own.
 */
export function listInPages<Item>(box: HTMLElement, source: ListSource<Item>, signal: AbortSignal): void {
  const { load, keyOf, row, whenEmpty, listId } = source;
  const pages = new Pages({ load, keyOf });
  const known = new Set<string | number>();
  let amount = 0;
  const state = jQuery("<div>");
  const list = jQuery("<div>").attr("id", listId ?? null);
  jQuery(box).empty().append(list.append(state)).scrollTop(0);

  const addRows = () => {
    for (const item of pages.state.items) {
      const key = keyOf(item);
      if (known.has(key)) continue;
      known.add(key);
      const markup = String(row(item));
      if (markup) amount += 1;
      state.before(markup);
    }
  };
  const tellState = () => {
    const { isLoading, hasMore, failure } = pages.state;
    const [place] = state;
    if (failure && place) {
      loadFailed(place, () => pages.next(), failureText(failure));
      return;
    }
    const text = isLoading ? t("loading") : !hasMore && amount === 0 && whenEmpty;
    state.html(text ? String(html`<p class="emptyLine">${text}</p>`) : "");
  };
  const goOn = () => {
    // A list that nobody sees would never fill its box.
    const isSeen = box.getClientRects().length > 0;
    const rest = box.scrollHeight - box.scrollTop - box.clientHeight;
    if (isSeen && rest <= nearEnd && !pages.state.failure) pages.next();
  };
  const stop = pages.subscribe(() => {
    addRows();
    tellState();
    if (!pages.state.isLoading) goOn();
  });

  box.addEventListener("scroll", goOn, { signal });
  signal.addEventListener(
    "abort",
    () => {
      stop();
      pages.end();
    },
    { once: true },
  );
  pages.next();
}
