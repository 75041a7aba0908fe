/*
 * Shows suggestions in one box at the end of the page and remembers which row is selected.
 * `lookUp` hands the word to the collection, and the rows arrive through its events: one replaces
 * the list, one adds to it and one clears it. New rows pass through `append`, which opens the box.
 * Placing needs an input, so `setup` has to come first.
 */
import { AutoCompleteCollection } from "app/_collections/AutoCompleteCollection";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { userAvatar } from "app/_helpers/y/people";
import type { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import jQuery from "jquery";
import "app/_css/client-main/suggestions.css";

const gap = 6;

function drawMember({ attributes }: AutoCompleteItem): Markup {
  const { user_id, alias = "", name = "", avatar } = attributes;
  const shown = name.trim() || alias;
  const picture = userAvatar({ user_id, display_user_name: shown, user_avatar_src: avatar }, 20, 20, "autoImg");
  return html`<div class="autoUser">${picture}<span class="autoDName">${name.trim() || `@${alias}`}</span></div>`;
}

const drawHashtag = ({ attributes }: AutoCompleteItem) => html`<div class="autoHash">#${attributes.name}</div>`;

/** The list of suggestions below an input, or above one of the class "above". */
export class AutoCompleteDropDown {
  /**
   * While this is true, `Completion` gives the list the keys that move, choose or close.
   */
  visible = false;
  private readonly collection = new AutoCompleteCollection();
  /** False once the word is finished, so that a late answer does not open the list again. */
  private isAsked = false;
  private readonly box = jQuery('<div id="autoDropDown" role="listbox"></div>')
    .attr("aria-label", t("suggestions"))
    .appendTo(document.body);
  /**
   * In the order of the rows in the box, so a row's index finds its item.
   */
  private items: AutoCompleteItem[] = [];
  private selected = 0;
  private input?: HTMLElement;

  /** `pick` is called when a row is tapped, `onFirst` with the first row of a new list. */
  constructor(pick: () => void, onFirst: (item: AutoCompleteItem) => void) {
    this.collection.on("visible:local", (items: AutoCompleteItem[]) => {
      this.clear();
      this.append(items);
      onFirst(items[0] as AutoCompleteItem);
    });
    this.collection.on("visible:add", (ids: (string | number)[]) => {
      if (!this.isAsked) return;
      // Read before `append`, which fills the list; rows added later must not be reported as a
      // first row again.
      const isFirst = this.items.length === 0;
      this.append(this.collection.filter(({ id }) => ids.includes(id as string)));
      if (isFirst && this.items[0]) onFirst(this.items[0]);
    });
    this.collection.on("empty", () => this.clear());
    // The input must keep the focus.
    this.box.on("mousedown", (event) => event.preventDefault());
    this.box.on("click", ".autoItem", ({ currentTarget }) => {
      // `pick` asks for the selected item, so the tapped row has to be selected first.
      this.select(jQuery(currentTarget).index());
      pick();
    });
  }

  setup(input: HTMLElement): void {
    this.input = input;
    // A scroll places the list anew and waits for the next one, until another input has been set
    // up.
    jQuery(input)
      .parents(".scrollablePadB")
      .one("scroll", () => this.input === input && this.setup(input));
    this.place();
  }

  /** Places the list beside the input, whose size may have changed while the member was typing. */
  place(): void {
    if (!this.input) return;
    const { left, top, bottom, width } = this.input.getBoundingClientRect();
    const isAbove = this.input.classList.contains("above");
    // In a window 800 pixels high, an input whose top is at 600 gets a list above it with bottom
    // 200, which meets the input's upper edge.
    this.box.css({
      left,
      width: Math.max(200, width),
      top: isAbove ? "auto" : bottom + gap,
      bottom: isAbove ? innerHeight - top : "auto",
    });
  }

  lookUp(word: string, symbol: string): void {
    this.isAsked = true;
    this.collection.autoComplete(word, symbol);
  }

  hide(isFading = false): void {
    this.isAsked = false;
    this.visible = false;
    const [box] = this.box.toArray();
    // A look-up may fill the list again during the fade; clearing it then would remove the new
    // rows.
    const end = () => !this.visible && this.clear();
    if (isFading && box) tween(box, 0.25, { opacity: 0 }, { onComplete: end });
    else end();
  }

  move(step: 1 | -1): void {
    // Stops at both ends: with three rows and index 2, a step of 1 gives 3, which is cut back to
    // 2.
    this.select(Math.min(Math.max(this.selected + step, 0), this.items.length - 1));
  }

  getSelected(): AutoCompleteItem | undefined {
    return this.items[this.selected];
  }

  private clear(): void {
    this.visible = false;
    this.items = [];
    // A finished fade leaves the opacity at 0, which would hide the next list.
    this.box.empty().hide().css("opacity", 1);
  }

  private append(items: AutoCompleteItem[]): void {
    if (items.length === 0) return;
    this.items.push(...items);
    const rows = items.map((item) => {
      const row = item.get("type") === 2 ? drawHashtag(item) : drawMember(item);
      return html`<div class="autoItem" role="option">${row}</div>`;
    });
    this.box.append(rows.join("")).show().css("opacity", 1);
    this.box.highlight(this.collection.word, { className: "autoHigh", wordsOnly: false });
    this.visible = true;
    this.select(0);
    this.place();
  }

  private select(index: number): void {
    this.selected = index;
    const rows = this.box.children().removeClass("selected").attr("aria-selected", "false");
    rows.eq(index).addClass("selected").attr("aria-selected", "true").get(0)?.scrollIntoView({ block: "nearest" });
  }
}
