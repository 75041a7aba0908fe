import { html, type Markup } from "app/_helpers/html";
import { partMissing } from "app/_helpers/partMissing";
import type { SelectBox, SelectBoxOptions, SelectKit } from "./types";

export type * from "./types";

type Field = HTMLInputElement | HTMLSelectElement;

const boxes = new WeakMap<Field, SelectBox>();

/** The box of a field, if it has one. */
export const selectBoxOf = (field: Field): SelectBox | undefined => boxes.get(field);

/**
 * Replaces an input or a `select` by a select box. Its code is fetched when the first box is made; calls of the box
 * meanwhile take effect as soon as the code is there.
 */
export function selectBox(field: Field, options: SelectBoxOptions = {}): SelectBox {
  boxes.get(field)?.remove();
  const isSelect = field instanceof HTMLSelectElement;
  let chosen = options.chosen ?? [];
  let kit: SelectKit | undefined;
  let isRemoved = false;
  let waiting: ((kit: SelectKit) => void)[] = [];
  const soon = (run: (kit: SelectKit) => void) => {
    if (kit) run(kit);
    else waiting.push(run);
  };
  /** The field always holds the ids of the chosen entries, also before the box is there. */
  const writeIds = () => {
    const ids = chosen.map(({ id }) => id);
    if (!isSelect) field.value = ids.join(",");
    else for (const option of field.options) option.selected = ids.includes(option.value);
  };
  const readField = () => (isSelect ? [...field.selectedOptions].map(({ value: id, text }) => ({ id, text })) : chosen);
  if (!isSelect) writeIds();
  // Text that is typed before the box is there would be lost, so an input is read-only until then. A `select` can be
  // used as it is.
  const wasReadOnly = !isSelect && field.readOnly;
  // The ids in an input are hidden, because they mean nothing to members.
  const { color } = field.style;
  if (!isSelect) Object.assign(field, { readOnly: true }).style.color = "transparent";
  const giveBack = () => {
    if (!isSelect) Object.assign(field, { readOnly: wasReadOnly }).style.color = color;
  };

  async function fetchKit(): Promise<void> {
    const module = await import("./kit").catch(() => undefined);
    if (isRemoved) return;
    if (!module) {
      // The code is fetched again when the member comes to the field.
      partMissing();
      field.addEventListener("focus", fetchKit, { once: true });
      return;
    }
    giveBack();
    kit = module.createKit(field, { ...options, chosen });
    for (const run of waiting) run(kit);
    waiting = [];
  }
  fetchKit();

  const box: SelectBox = {
    chosen: () => kit?.chosen() ?? readField(),
    choose(choices) {
      chosen = choices;
      writeIds();
      soon((ready) => ready.choose(choices));
    },
    add: (choice) => box.choose([...box.chosen().filter(({ id }) => id !== choice.id), choice]),
    rename: (id, text) => soon((ready) => ready.rename(id, text)),
    sync: () => soon((ready) => ready.sync()),
    setReadOnly: (isReadOnly) => soon((ready) => ready.setReadOnly(isReadOnly)),
    focus: () => soon((ready) => ready.focus()),
    remove() {
      // The field may have a new box by now.
      if (isRemoved) return;
      isRemoved = true;
      boxes.delete(field);
      kit?.remove();
      giveBack();
    },
  };
  boxes.set(field, box);
  return box;
}

/** The text of an entry. Its class distinguishes it from the picture before it. */
export const selectName = (text: string): Markup => html`<span class="selectName">${text}</span>`;
