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
  /** The markup of an item. An empty text leaves the item out. */
  row(item: Item): Markup | "";
  /** Shown if there are no rows at all. */
  whenEmpty: string | Markup;
  /** The id of the element around the rows. */
  listId?: string;
}

/** Pixels from the end that count as the end, because scroll positions are fractions on a zoomed screen. */
const nearEnd = 11;

/**
 * Fills a scrolling box with a list that is loaded page by page: the next page when the end is near, or when the rows
 * do not fill the box. Rows that are drawn stay as they are. The list ends with the signal, so each list in the same
 * box needs its own one.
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
    // Rows never fill a hidden box, so it would load page after page.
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
