/*
 * Lets a member rearrange the older menu in a window of its own and stores the result.
 * `openNavEditor` reads the current menu first, and the constructor turns it into a flat list of
 * rows. Taps, the dialog and dragging each compute a new list with the functions of `editRows` and
 * pass it to `change`, which redraws the list and offers to save. `save` sends the whole
 * arrangement and renders the menu again. Leaving by hand asks about unsaved changes, while
 * leaving the page closes the editor at once.
 */
import { type Handlers, View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { readFirst } from "app/_helpers/readFirst";
import { requestOrThrow } from "app/_helpers/request";
import { takeFocus } from "app/_helpers/takeFocus";
import { tellFailure } from "app/_helpers/tellFailure";
import { onLeaving } from "app/_helpers/visit";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { decodeEntities } from "app/_helpers/y/format";
import type { InitialUserInfo } from "app/AppLoader/initialUserInfo";
import { buildNavItems } from "app/controllers/NavView/navItems";
import jQuery from "jquery";
import {
  arrangementOf,
  blockOf,
  type EditRow,
  flatten,
  isFolded,
  move,
  newSection,
  placeBehind,
  removeSection,
} from "./editRows";
import { NavEditList } from "./NavEditList";
import { closeSectionDialog, openSectionDialog, readSectionDialog } from "./SectionDialog";
import "app/_css/admin/nav-editor.css";

type Tap = JQuery.TriggeredEvent;

/**
 * Milliseconds between the taps of a double tap, and until a folded section opens for a row that is dragged over it.
 */
const doubleTap = 300;
const hoverTime = 1500;

/**
 * The save button stays hidden until `change` shows it. The `tabindex` lets `closeDialog` put the
 * focus on the frame.
 */
const frame = (isForAll: boolean) => html`
  <div id="navEditModal" role="dialog" aria-modal="true" aria-label="Menu Editor" tabindex="-1">
    <div class="navEditHead">
      <h1>Menu Editor</h1>
      ${isForAll && html`<span id="editGlobalNavWarn">Editing the Global Menu</span>`}
      <button type="button" id="navEditAdd" aria-label="Create a New Category"><i class="fa fa-folder-o" aria-hidden="true"></i> +</button>
      <button type="button" id="navEditClose" aria-label="Close">×</button>
    </div>
    <ul id="navEditMenuClone" class="dropList"></ul>
    <button type="button" id="navEditSave" class="button" hidden>Save Changes</button>
  </div>`;

/**
 * The editor of the older menu. Entries are moved by dragging, or in a small dialog. The menu changes only when the
 * member saves.
 */
export class NavEditor extends View {
  /**
   * Decides which menu is edited: the one for all members or the member's own. It affects both the
   * arrangement and the field it is sent in.
   */
  private readonly isForAll = ZELTO.userSettingsUtils.isSuperAdmin();
  private readonly list = new NavEditList();
  /**
   * The working copy. Its rows are replaced and not altered in place, so the entries of the menu
   * stay untouched until the member saves.
   */
  private rows: EditRow[];
  /** The ids of the rows that the dialog edits, in the order of their selection. Empty for a new category. */
  private edited: string[] = [];
  /** Whether a tap on another row adds it to the selection. It does not while a single row is being edited. */
  private isSelection = false;
  private lastTap = 0;
  private isChanged = false;
  private isSaving = false;
  /**
   * Tells a drag that passed another row from one that ended where it began.
   */
  private wasDisplaced = false;
  private hovering: number | undefined;
  private readonly giveFocusBack: () => void;
  private readonly settle: () => void;

  constructor() {
    super();
    buildNavItems(ZELTO.appView.navView.defaultItems);
    // The templates escape titles when they draw them, so a title that still held entities would
    // show them as text.
    const decode = decodeEntities();
    this.rows = flatten(
      ZELTO.navItems.map((item) => ({ ...item.attributes, title: decode(item.get("title") ?? "") }) as EditRow),
    );
    // The frame must be in the page before `show`, which draws the rows into its list.
    this.setElement(jQuery(String(frame(this.isForAll)).trim()).appendTo("body"));
    this.listenTo(this.list, "sorting", this.sorting);
    this.listenTo(this.list, "displace", this.displaced);
    this.listenTo(this.list, "sort", this.sorted);
    this.list.show(this.rows);
    // Escape goes through `leave` and may ask about changes. When the page below changes, `close`
    // runs without a question.
    this.giveFocusBack = takeFocus(this.el, () => this.leave());
    this.settle = onLeaving(() => this.close());
  }

  override handlers(): Handlers {
    return {
      "tap #navEditClose": this.leave,
      "tap #navEditAdd": () => this.edit([]),
      "tap #navEditSave": this.save,
      "tap .navSectionHeader": this.toggle,
      "tap .navEditEntry": (event: Tap) => this.edit([this.rowOf(event)]),
      "tap .navEditRow:not(.dragLock)": this.choose,
      "tap #navNewCancel": this.closeDialog,
      "tap #navNewDelete": this.removeEdited,
      "submit #navNewCat": this.commit,
    };
  }

  private rowOf = ({ currentTarget }: Tap): string => this.list.rowAround(currentTarget) ?? "";

  /**
   * Redrawing creates new items and elements, so callers must look up a row again afterwards.
   */
  private change(rows: EditRow[]): void {
    this.rows = rows;
    this.isChanged = true;
    this.$("#navEditSave").prop("hidden", false);
    this.list.show(rows);
  }

  private toggle(event: Tap): void {
    // Keeps the tap from reaching `choose`, which listens on the row around this button.
    event.stopPropagation();
    const uid = this.rowOf(event);
    // Only "0" means folded, so a section without a value is open and the first tap folds it. The
    // state is stored with the menu and therefore counts as a change.
    this.change(this.rows.map((row) => (row.uid === uid ? { ...row, expand: isFolded(row) ? "1" : "0" } : row)));
    // The button that had the focus was replaced by the redraw.
    this.list.get(uid)?.$el.find(".navSectionHeader").trigger("focus");
  }

  // The dialog for one or several rows

  private edit(uids: string[]): void {
    // The last id decides what the dialog shows. An empty list finds no row, which makes it a
    // dialog for a new category.
    this.edited = uids;
    this.isSelection = false;
    openSectionDialog(
      this.$el,
      this.rows,
      this.rows.find(({ uid }) => uid === uids.at(-1)),
    );
    // `dimOthers` gives this class to the rows outside a section, but here it marks the chosen
    // rows themselves.
    for (const { id, $el } of this.list.models) $el.toggleClass("navSortDim", uids.includes(String(id)));
  }

  /** A double tap selects a row, and further taps add or remove rows. All selected rows are moved to the same place. */
  private choose(event: Tap): void {
    if (jQuery(event.target).closest("button").length > 0) return;
    const uid = this.rowOf(event);
    // Taps at 1000 and 1250 are 250 milliseconds apart and count as a double tap; at 1000 and 1300
    // they do not.
    const isSecond = event.timeStamp - this.lastTap < doubleTap;
    this.lastTap = event.timeStamp;
    // While the pencil's dialog is open, `edited` holds a row that is not part of a selection, so
    // it is left out here.
    const selection = this.isSelection ? this.edited : [];
    if (!isSecond && selection.length === 0) return;
    // With a and b selected, a tap on a leaves b, and a tap on c gives a, b, c. The dialog then
    // shows c.
    const chosen = selection.includes(uid) ? selection.filter((each) => each !== uid) : [...selection, uid];
    if (chosen.length > 0) this.edit(chosen);
    else this.closeDialog();
    // Must follow `edit`, which resets the flag.
    this.isSelection = chosen.length > 0;
  }

  private closeDialog(): void {
    closeSectionDialog();
    this.edited = [];
    this.$(".navSortDim").removeClass("navSortDim");
    this.el.focus();
  }

  private commit(event: Tap): void {
    event.preventDefault();
    // Read before `closeDialog` removes the form and empties `edited`.
    const { name, parent, after } = readSectionDialog();
    const isNew = this.edited.length === 0;
    if (isNew && !name) {
      errorMsg("Name is required", 10_000);
      return;
    }
    const uids = isNew ? [`section${Date.now()}`] : this.edited;
    // A new category is first added at the end of the top level and then moved like any other row.
    // For a and b to be placed after x, b is moved first, giving x b, and then a, giving x a b. A
    // row whose target lies within itself stays where it is.
    let rows = isNew ? [...this.rows, ...newSection(uids.join(), name)] : this.rows;
    // Each row is inserted at the start of the place, so the last one must be moved first.
    for (const uid of uids.toReversed()) rows = move(rows, uid, parent, after);
    // The name in the dialog is that of the row that was selected last.
    if (name) {
      // The disabled name field of a link is read as well, so the type is checked to change the
      // titles of sections only.
      rows = rows.map((row) => (row.uid === uids.at(-1) && row.type === "section" ? { ...row, title: name } : row));
    }
    this.closeDialog();
    this.change(rows);
    // Looked up after the redraw, so that the new element is scrolled to and marked.
    const [first] = this.list.get(uids[0] ?? "")?.$el ?? [];
    first?.scrollIntoView({ block: "center" });
    first?.classList.add("navLanded");
  }

  private removeEdited(): void {
    // Only the section and its end disappear; its entries move one level up.
    const rows = removeSection(this.rows, this.edited.at(-1) ?? "");
    this.closeDialog();
    this.change(rows);
  }

  // Dragging

  private sorting({ id }: { id: string }): void {
    this.wasDisplaced = false;
    const [row, ...content] = blockOf(this.rows, id);
    // The content of a dragged section is hidden, as it travels with the section. `sorted` draws
    // it again.
    for (const { uid } of content) this.list.get(uid)?.$el.addClass("navHidden");
    this.list.dimOthers(row?.parent ?? "0");
  }

  private displaced(_item: unknown, neighbour: Element, isBelow: 0 | 1): void {
    // The row has moved on, so the section it was waiting at must not open.
    clearTimeout(this.hovering);
    this.wasDisplaced = true;
    const passed = this.rows.find(({ uid }) => uid === this.list.rowAround(neighbour));
    const gap = this.$("#listItemPlaceholder");
    // Uses the same rule as the drop in `sorted`, so the clear rows show where the row would land.
    this.list.dimOthers(placeBehind(this.rows, this.list.rowAbove(gap)).parent);
    if (!passed || !isBelow || !isFolded(passed)) return;
    this.hovering = window.setTimeout(() => {
      // Set without `change`, because a redraw would replace the row that is being dragged. The
      // entries are already in the page and only need to be revealed.
      this.rows = this.rows.map((row) => (row === passed ? { ...row, expand: "1" } : row));
      this.list.hide(this.rows);
      this.list.dimOthers(passed.uid);
    }, hoverTime);
  }

  private sorted({ id, $el }: { id: string; $el: JQuery }): void {
    clearTimeout(this.hovering);
    if (!this.wasDisplaced) {
      // Nothing was moved, but the hidden content and the dimming from `sorting` must be undone.
      this.list.show(this.rows);
      return;
    }
    // With no row above, the place is the start of the top level. Below an open section it is that
    // section's start, and below a folded one it is behind the section.
    const { parent, after } = placeBehind(this.rows, this.list.rowAbove($el));
    this.change(move(this.rows, id, parent, after));
  }

  // Saving and closing

  private async save(): Promise<void> {
    if (this.isSaving) return;
    this.isSaving = true;
    const arrangement = arrangementOf(this.rows, this.isForAll);
    const field = this.isForAll ? "global_settings" : "settings";
    try {
      const body = new URLSearchParams({ [field]: JSON.stringify(arrangement) });
      await requestOrThrow("/side_menu/0/member_settings", { method: "PUT", body });
      // The copies in the page are replaced only once the request has succeeded, and before the
      // menu is rendered. After a failure the editor stays open with its changes.
      if (this.isForAll) ZELTO.globalMenuSettings = arrangement;
      else ZELTO.userMenuSettings = { ...arrangement };
      ZELTO.appView.navView.render();
      this.close();
    } catch (failure) {
      tellFailure(failure);
    }
    this.isSaving = false;
  }

  private leave(): void {
    // An open dialog is closed first, so it takes a second Escape to leave the editor.
    if (jQuery("#navNewCat").length > 0) this.closeDialog();
    else if (!this.isChanged) this.close();
    else {
      const [save, discard] = [() => void this.save(), () => this.close()];
      confirmMsg("Save Menu Changes", "Would you like to save your changes?", "Save", save, "Discard", discard);
    }
  }

  close(): void {
    // Several paths lead here, and the editor may already be gone; the steps below must run only
    // once.
    if (!this.el.isConnected) return;
    clearTimeout(this.hovering);
    this.settle();
    this.list.cleanup();
    this.remove();
    this.giveFocusBack();
    ZELTO.leftQuickNav.unFreeze();
  }
}

/** The menu is saved as a whole, and another window may have arranged it since this page was loaded. */
async function readMenu(): Promise<void> {
  const info = await requestOrThrow<InitialUserInfo>("/views.json?load_inital_user_information=1");
  ZELTO.globalMenuSettings = info.global_menu_settings;
  // The member's own settings arrive as JSON text. Without them, the ones already in the page are
  // kept.
  if (info.user_menu_settings) ZELTO.userMenuSettings = JSON.parse(info.user_menu_settings);
}

export async function openNavEditor(): Promise<NavEditor> {
  // The constructor reads the menu at once, so the fresh settings must be there before it runs.
  await readFirst(readMenu());
  return new NavEditor();
}
