/*
 * Draws the rows of the menu editor and translates between elements in the page and row ids.
 * `NavEditor` owns the rows and hands them over with `show`; this list only displays them and
 * marks them as hidden or dimmed. While a row is dragged, the editor asks it which row lies above
 * a place.
 */
import { List } from "app/_classes/DropList/List";
import { ListItem } from "app/_classes/DropList/ListItem";
import { html, type Markup } from "app/_helpers/html";
import { type EditRow, hiddenIn, isFolded } from "./editRows";

const icon = (name: string) => html`<i class="fa ${name}" aria-hidden="true"></i>`;

function pictureOf({ iconSrc, iconFa }: EditRow): Markup {
  // Empty strings count as missing too, so the circle is the last resort.
  return iconSrc ? html`<img src="${iconSrc}" alt="">` : icon(iconFa || "fa-circle-o");
}

function textOf(row: EditRow): Markup {
  const { type, title } = row;
  if (type === "sectionEnd") return html`<div class="navSubEnd"></div>`;
  if (type === "unsorted") return html`<div class="navUnsorted">New &amp; ${title} will go here</div>`;
  const pencil = html`<button type="button" class="navEditEntry" aria-label="Edit ${title}">${icon("fa-pencil")}</button>`;
  if (type !== "section") return html`<div class="navEditLink">${pictureOf(row)}<span>${title}</span></div>${pencil}`;
  const isOpen = !isFolded(row);
  const arrow = icon(isOpen ? "fa-chevron-down" : "fa-chevron-right");
  return html`<button type="button" class="navSectionHeader" aria-expanded="${String(isOpen)}">${arrow}<span>${title}</span></button>${pencil}`;
}

class NavEditItem extends ListItem<EditRow> {
  static {
    // Set on the prototype because a class field would be assigned only after the base constructor
    // has run. The ids of the items are thus the `uid` of their rows.
    NavEditItem.prototype.idAttribute = "uid";
  }

  /** The end of a section cannot be dragged: it moves with its section. */
  override get className(): string {
    return this.get("type") === "sectionEnd" ? "navEditRow dragLock" : "navEditRow";
  }

  override template(): string {
    return String(textOf(this.attributes as EditRow));
  }
}

/** The editor's list of rows. The rows of folded sections are in the page, but hidden. */
export class NavEditList extends List<NavEditItem> {
  static {
    NavEditList.prototype.model = NavEditItem;
  }

  constructor() {
    super([], { el: "#navEditMenuClone", scrollWindow: "#navEditMenuClone", settings: { draggable: 1 } });
  }

  show(rows: EditRow[]): void {
    this.reset(rows as never);
    this.redraw();
    // Comes last because it sets classes on the elements of the items that were just created and
    // drawn.
    this.hide(rows);
  }

  hide(rows: EditRow[]): void {
    const hidden = hiddenIn(rows);
    // The class is also removed where it no longer applies, so this call both folds and unfolds. A
    // folded section itself stays visible.
    for (const item of this.models) item.$el.toggleClass("navHidden", hidden.has(String(item.id)));
  }

  /** Dims all rows except one section and its entries. */
  dimOthers(parent: string): void {
    for (const item of this.models) {
      // Only direct entries stay clear: for S1, an entry of a section within S1 is dimmed. With
      // "0", the rows of the top level stay clear.
      item.$el.toggleClass("navSortDim", item.get("parent") !== parent && item.id !== parent);
    }
  }

  rowAround(element: Element | undefined): string | undefined {
    // An element outside the rows gives an empty key, which finds no item, so the result is
    // undefined.
    const item = this.get(element?.closest<HTMLElement>(".dropListItem")?.dataset.cid ?? "");
    return item && String(item.id);
  }

  /** The nearest visible row above a place in the list. */
  rowAbove(place: JQuery): string | undefined {
    // `prevAll` starts with the nearest element. Since hidden rows are skipped, a place below a
    // folded section yields the section and not its hidden end.
    return this.rowAround(place.prevAll(".dropListItem:not(.navHidden)").get(0));
  }
}
