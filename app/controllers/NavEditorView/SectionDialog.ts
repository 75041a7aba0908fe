/*
 * Shows the small form that names a category or chooses the place of a row, and reads it back.
 * `openSectionDialog` builds the form from the current rows and refills the list of places
 * whenever another parent is chosen. It changes no rows: the editor calls `readSectionDialog` on
 * submit, before the form is removed, and does the moving itself.
 */
import { html, type Markup } from "app/_helpers/html";
import jQuery from "jquery";
import { blockOf, type EditRow } from "./editRows";

export interface SectionChoice {
  name: string;
  /**
   * "0" is the top level.
   */
  parent: string;
  /** The id of the row before it. Without one, the row comes first. */
  after?: string | undefined;
}

const option = ({ uid, title }: EditRow, chosen?: string): Markup =>
  html`<option value="${uid}" ${uid === chosen ? "selected" : ""}>${title}</option>`;

const dialog = (row: EditRow | undefined, parents: Markup[]) => html`
  <form id="navNewCat" aria-labelledby="navNewAction">
    <div class="navNewHead">
      <h2 id="navNewAction">${row ? "Edit" : "Create a New Category"}</h2>
      <button type="button" id="navNewCancel" aria-label="Cancel">×</button>
    </div>
    <label>Name <input id="navNewName" value="${row?.title ?? ""}" ${row && row.type !== "section" ? "disabled" : ""}></label>
    <label>Parent Category <select id="navNewCatsDrop"><option value="0"></option>${parents}</select></label>
    <label>Sort After <select id="navCatAfterDrop"></select></label>
    <div class="navNewButtons">
      ${row?.type === "section" && html`<button type="button" id="navNewDelete">Delete</button>`}
      <button type="submit" id="navNewSave" class="button">Save</button>
    </div>
  </form>`;

/** Asks for the place of a row, or for the name of a new category. Places within the row itself are not offered. */
export function openSectionDialog(place: JQuery, rows: EditRow[], row: EditRow | undefined): void {
  // For a new category there is no row, and the set stays empty. Otherwise it holds the row and,
  // for a section, its whole content, so that a section is not offered as its own parent.
  const own = new Set(row && blockOf(rows, row.uid));
  const others = rows.filter((each) => !own.has(each) && each.type !== "sectionEnd");
  const parents = others.filter(({ type }) => type === "section").map((each) => option(each, row?.parent));
  // The form is found by fixed ids, so there must be only one. A selection opens it again with
  // each further tap.
  closeSectionDialog();
  const form = jQuery(String(dialog(row, parents)).trim()).appendTo(place);
  const parent = form.find<HTMLSelectElement>("#navNewCatsDrop");
  const showPlaces = () => {
    const chosen = parent.val();
    const siblings = others.filter((each) => each.parent === chosen);
    const above = row && row.parent === chosen ? rows.slice(0, rows.indexOf(row)) : [];
    // The nearest sibling above is preselected, so that saving without a choice keeps the place.
    // In "home S1 l1 S1End last", this is S1 for "last", since l1 has another parent. Under a
    // different parent nothing is preselected, and the row comes first.
    const before = siblings.findLast((each) => above.includes(each));
    const options = siblings.map((each) => option(each, before?.uid));
    form.find("#navCatAfterDrop").html(`<option value=""></option>${options.join("")}`);
  };
  parent.on("change", showPlaces);
  // Fills the places for the initial parent, as no change event has fired yet.
  showPlaces();
  form.find("#navNewName:enabled, #navNewCatsDrop").first().trigger("focus");
}

export const closeSectionDialog = (): void => void jQuery("#navNewCat").remove();

export function readSectionDialog(): SectionChoice {
  // A missing field is read as empty text, which leads to the top level and its first place.
  const read = (id: string) => String(jQuery(id).val() ?? "");
  return {
    name: read("#navNewName").trim(),
    parent: read("#navNewCatsDrop") || "0",
    after: read("#navCatAfterDrop") || undefined,
  };
}
