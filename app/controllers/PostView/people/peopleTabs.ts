import { html, type Markup } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { t } from "app/_helpers/translator";
import jQuery from "jquery";
import { listInPages } from "./listInPages";
import { openPeopleBox } from "./peopleBox";

export interface PeopleRow {
  key: number | string;
  markup: Markup;
}

export interface PeopleTab {
  /** The id of the tab's count. With "Tab" at its end it is the id of the tab itself. */
  id: string;
  text: string;
  /** The end of the name of the tab's list. */
  listName?: string;
  load(signal: AbortSignal): Promise<{ total: number; rows: PeopleRow[] }>;
}

const wait = html`<i class="fa fa-spinner fa-spin" aria-hidden="true"></i>`;

const draw = (name: string, suffix: string, { id, text }: PeopleTab) => html`
  <button type="button" id="${id}Tab${suffix}" class="peopleTab ${name}Tab${suffix}"><span id="${id}${suffix}"></span> ${text}</button>`;

/**
 * Opens a box with the people behind a button in two lists, each with its count. The first list shows at once; a tap on
 * a tab loads its list anew. `suffix` is added to all ids if the page below has the same box.
 */
export function openPeopleTabs(button: HTMLElement, name: string, tabs: PeopleTab[], suffix = ""): void {
  const buttons = html`<div id="${name}Tabs${suffix}" class="peopleTabs">${tabs.map((tab) => draw(name, suffix, tab))}</div>`;
  const box = openPeopleBox(button, `${name}${suffix}`, buttons);
  if (!box) return;
  const listing = new Latest();
  box.signal.addEventListener("abort", () => listing.end(), { once: true });

  const open = (tab: PeopleTab) => {
    const all = jQuery(box.head).find(".peopleTab").removeClass("selected").attr("aria-pressed", "false");
    const count = all.filter(`#${tab.id}Tab${suffix}`).addClass("selected").attr("aria-pressed", "true").children();
    count.html(String(wait));
    const listName = `${name}Names${tab.listName ?? ""}${suffix}`;
    jQuery(box.names).attr({ id: listName, class: `peopleBoxNames ${listName}` });
    const load = async (_offset: number, signal: AbortSignal) => {
      let shown = "";
      try {
        const { total, rows } = await tab.load(signal);
        shown = String(total);
        return { items: rows, hasMore: false };
      } finally {
        count.text(shown);
      }
    };
    const source = {
      load,
      keyOf: ({ key }: PeopleRow) => key,
      row: ({ markup }: PeopleRow) => markup,
      whenEmpty: t("event_no_one"),
    };
    listInPages(box.names, source, listing.next());
  };
  for (const tab of tabs) jQuery(box.head).on("tap", `#${tab.id}Tab${suffix}`, () => open(tab));
  const [first] = tabs;
  if (first) open(first);
}
