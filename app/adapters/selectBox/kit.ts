import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { nameOf } from "app/adapters/nameOf";
import TomSelect from "tom-select/base";
import clearButton from "tom-select/plugins/clear_button/plugin.js";
import removeButton from "tom-select/plugins/remove_button/plugin.js";
import virtualScroll from "tom-select/plugins/virtual_scroll/plugin.js";
import type { Choice, FoundChoices, SelectBoxOptions, SelectKit } from "./types";
import "tom-select/dist/css/tom-select.css";
import "./selectBox.css";

TomSelect.define("virtual_scroll", virtualScroll);
TomSelect.define("remove_button", removeButton);
TomSelect.define("clear_button", clearButton);

const usualEnds = ",;\n";

/** The results of look-ups, kept while the member is in the field. */
class Answers {
  /** The requests, by the page and the text that were asked for. */
  private readonly asked = new Map<string, Promise<FoundChoices>>();
  /** The ids of the found entries, by the text that was asked for. */
  readonly found = new Map<string, Set<string>>();
  /** The ids of all found entries, except those that the member has removed since. */
  readonly known = new Set<string>();

  /** Asks for each text and page once: the kit asks again for texts that were typed before. */
  async ask(lookUp: NonNullable<SelectBoxOptions["lookUp"]>, text: string, page: number): Promise<FoundChoices> {
    const key = `${page} ${text}`;
    const answer = this.asked.get(key) ?? lookUp(text, page);
    this.asked.set(key, answer);
    answer.catch(() => this.asked.delete(key));
    const { choices, isFull } = await answer;
    const ids = choices.map(({ id }) => String(id));
    this.found.set(text, new Set([...(page > 1 ? (this.found.get(text) ?? []) : []), ...ids]));
    for (const id of ids) this.known.add(id);
    return { choices, isFull };
  }
}

const chosenOf = (options: HTMLOptionElement[]) => options.filter(({ selected }) => selected);

/** Puts options into a `select`. It changes its choice by itself meanwhile, so the choice is set again. */
function putOptions(field: HTMLSelectElement, options: HTMLOptionElement[], chosen = chosenOf(options)): void {
  field.replaceChildren(...options);
  for (const option of options) option.selected = chosen.includes(option);
}

export function createKit(field: HTMLInputElement | HTMLSelectElement, options: SelectBoxOptions): SelectKit {
  const { chosen = [], maxItems, create, endKeys = "", isSearchable = true } = options;
  const split = options.split ?? ((text: string) => text.split(new RegExp(`[${usualEnds}${endKeys}]`)));
  const isSelect = field instanceof HTMLSelectElement;
  const isSingle = isSelect ? !field.multiple : maxItems === 1;
  const { lookUp } = options;
  const draw = (drawing: SelectBoxOptions["drawOption"]) => (choice: Choice) =>
    String(html`<div>${drawing?.(choice) ?? choice.text}</div>`);
  const notice = (text: string | Markup) => String(html`<div class="no-results">${text}</div>`);
  let isQuiet = false;
  let failure = "";
  let answers = new Answers();
  const isOffered = (text: string, id: string) =>
    answers.found.get(text)?.has(id) ??
    // Until the answer is there, known entries that match are offered. Without a text none are, because nobody has
    // asked for anything.
    (text !== "" && answers.known.has(id) && String(kit.options[id]?.text).toLowerCase().includes(text.toLowerCase()));

  /** Set when Enter was pressed before the hits arrived: the first hit is then taken, also if the field was left meanwhile. */
  let earlyEnter: { event: KeyboardEvent; text: string; hasLeft?: boolean } | undefined;
  const isHitSeen = () => Boolean(kit.activeOption && !kit.activeOption.classList.contains("create"));

  /** The original order of the options: the kit moves the chosen ones to the end of a `select`. */
  let order = isSelect ? [...field.options] : [];

  // The kit would cut the value at every ",", so it gets the choices as data, and the ids are written back below.
  if (!isSelect) field.value = "";
  const kit: TomSelect = new TomSelect(field, {
    ...(isSelect
      ? { allowEmptyOption: true }
      : { valueField: "id", labelField: "text", options: chosen, items: chosen.map(({ id }) => id) }),
    ...(maxItems && { maxItems }),
    ...(!isSearchable && { controlInput: null }),
    ...(options.offersAtOnce && { preload: "focus" }),
    ...(lookUp && {
      // The service has already matched the choices with the text.
      searchField: [],
      score: () => () => 1,
      firstUrl: () => 1 as never,
      load(
        this: TomSelect & { getUrl(text: string): number; setNextUrl(text: string, page: number | false): void },
        text: string,
        done: (found: never, groups: never[]) => void,
      ) {
        const page = this.getUrl(text);
        failure = "";
        const show = (choices: Choice[]) => {
          done(choices as never, []);
          if (text === this.lastValue) return;
          // The kit drops an answer for a text that has changed meanwhile. Without this it would never ask for that
          // text again.
          delete this.loadedSearches[text];
          // Without this the list would go on saying that it is loading.
          this.refreshOptions(this.isOpen);
        };
        answers.ask(lookUp, text, page).then(
          ({ choices, isFull }) => {
            this.setNextUrl(text, isFull && page + 1);
            show(choices);
            if (earlyEnter?.text !== text || (!earlyEnter.hasLeft && text !== this.inputValue())) return;
            const { event, hasLeft } = earlyEnter;
            earlyEnter = undefined;
            if (hasLeft) takeFirst(choices);
            else this.onKeyDown(event);
          },
          (reason: Error) => {
            // The list must show the failure and not "No results". The request is repeated when the text is typed again
            // or the list is scrolled again.
            failure = reason.message;
            earlyEnter = undefined;
            if (page > 1) this.setNextUrl(text, page);
            // Without a list the kit would throw an error at the next page.
            show([]);
          },
        );
      },
    }),
    plugins: [
      ...(lookUp ? ["virtual_scroll"] : []),
      ...(isSingle ? (isSelect ? [] : ["clear_button"]) : ["remove_button"]),
    ],
    // Without a placeholder in the options the field's own one is used.
    ...(options.placeholder && { placeholder: options.placeholder }),
    maxOptions: null as never,
    highlight: false,
    refreshThrottle: 0,
    loadThrottle: 100,
    dropdownParent: "body",
    closeAfterSelect: isSingle,
    clearAfterSelect: true,
    hidePlaceholder: true,
    create: create ? (text: string) => (create(text) ?? false) as never : false,
    createFilter: (text: string) => create?.(text) !== undefined,
    createOnBlur: Boolean(create),
    render: {
      option: draw(options.drawOption),
      item: draw(options.drawChosen ?? options.drawOption),
      option_create: ({ input }: { input: string }) => String(html`<div class="create">+ ${input}</div>`),
      no_results: ({ input }: { input: string }) => notice(failure || (options.noResults?.(input) ?? t("no_results"))),
      loading: () => notice(t("loading")),
      loading_more: () => notice(t("loading")),
      no_more_results: () => "",
    } as never,
    onChange: () => isQuiet || options.onChange?.(read()),
  } as never);

  if (lookUp) {
    // The kit would offer each entry that it has ever had, also those that were chosen at the start.
    const search = kit.search.bind(kit);
    kit.hook("instead", "search", (text: string) => {
      const result = search(text);
      return { ...result, items: result.items.filter(({ id }) => isOffered(text, String(id))) };
    });
    kit.on("item_remove", (id: string) => answers.known.delete(id));
    // Who has chosen somebody else meanwhile does not want the first one any more.
    kit.on("item_add", () => {
      if (isSingle) earlyEnter = undefined;
    });
    // When the member comes back, the answers may be different: they may have chosen another room for the post.
    kit.on("blur", () => {
      // A text that may become an entry has just become one.
      earlyEnter = earlyEnter && !create?.(earlyEnter.text) ? { ...earlyEnter, hasLeft: true } : undefined;
      answers = new Answers();
      (kit as TomSelect & { clearPagination(): void }).clearPagination();
      kit.wrapper.classList.remove("preloaded");
    });
  }

  const byOrder = (one: HTMLOptionElement, other: HTMLOptionElement) => order.indexOf(one) - order.indexOf(other);
  const keepOrder = () => {
    if (isSelect) putOptions(field, [...field.options].sort(byOrder));
  };
  keepOrder();
  kit.hook("after", "updateOriginalInput", keepOrder);

  // The box takes over the field's classes. They are removed, or a screen that looks for its field would find two
  // elements.
  for (const name of field.classList) if (!name.startsWith("ts")) kit.wrapper.classList.remove(name);

  // Screen readers skip the field, because its label now names the box.
  field.setAttribute("aria-hidden", "true");

  const read = (): Choice[] => kit.items.map((id) => kit.options[id] as unknown as Choice).filter(Boolean);
  const quietly = (change: () => void) => {
    isQuiet = true;
    change();
    isQuiet = false;
  };

  const input = isSearchable ? kit.control_input : undefined;
  (input ?? kit.control).setAttribute("aria-label", nameOf(field) || (options.placeholder ?? ""));
  if (input) {
    // A typed text that is no choice yet does not count as a change of the field.
    input.addEventListener("change", (event) => event.stopPropagation());
    input.addEventListener(
      "keydown",
      (event) => {
        // Tab leads to another field, and what was asked for still counts there.
        if (!["Tab", "Shift"].includes(event.key)) earlyEnter = undefined;
        // The kit keeps letters away as long as an entry is marked, and who types wants to name somebody.
        const isText = event.key.length === 1 || event.key === "Unidentified";
        if (isText && !event.ctrlKey && !event.metaKey && kit.activeItems.length > 0) {
          kit.clearActiveItems();
          kit.inputState();
        }
        if (event.isComposing || !input.value.trim()) return;
        if (event.key === "Enter" && kit.loading > 0 && !isHitSeen()) {
          earlyEnter = { event, text: kit.inputValue() };
          event.preventDefault();
          event.stopImmediatePropagation();
          return;
        }
        if (!(usualEnds + endKeys).includes(event.key)) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        takeText(input.value);
      },
      { capture: true },
    );
    // A phone's keyboard does not name its keys, so the typed character itself is read.
    input.addEventListener(
      "input",
      (event) => {
        earlyEnter = undefined;
        const [, text, end] = /^(.*\S.*)(.)$/s.exec(input.value) ?? [];
        if ((event as InputEvent).isComposing || !text || !end || !(usualEnds + endKeys).includes(end)) return;
        event.stopImmediatePropagation();
        input.value = text;
        takeText(text);
      },
      { capture: true },
    );
    input.addEventListener(
      "paste",
      (event) => {
        const pieces = split(input.value + (event.clipboardData?.getData("text/plain") ?? ""));
        const rest = pieces.pop() ?? "";
        if (pieces.length === 0) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        for (const piece of pieces) if (piece.trim()) takeText(piece);
        kit.setTextboxValue(rest.trim());
        input.dispatchEvent(new InputEvent("input"));
      },
      { capture: true },
    );
  }

  /** Chooses the hit that Enter would take in the open list: a box for several choices does not offer those that it has. */
  function takeFirst(choices: Choice[]): void {
    const first = choices.find(({ id }) => isSingle || !kit.items.includes(String(id)));
    if (!first) return;
    // The kit has dropped the answer, because its text is no longer in the field.
    kit.addOption(first as never);
    kit.addItem(String(first.id));
  }

  /** Makes an entry of a typed text, if it may become one. Otherwise the text stays, so that the member sees it. */
  function takeText(text: string): void {
    const typed = text.trim();
    const known = Object.values(kit.options).find(
      (choice) => choice.text === typed && !kit.items.includes(String(choice.id)),
    );
    if (known) kit.addItem(String(known.id));
    else if (create?.(typed)) kit.createItem(typed);
    else return;
    kit.setTextboxValue("");
    kit.refreshOptions(false);
  }

  // Lists are elements of the page itself, so that no tray cuts them off. They have to follow when a tray is scrolled.
  const follow = () => kit.isOpen && kit.positionDropdown();
  kit.hook("after", "refreshOptions", follow);
  /** Puts the list above the field if there is no room below. */
  kit.hook("after", "positionDropdown", () => {
    const { top, bottom } = kit.control.getBoundingClientRect();
    const { offsetHeight, style } = kit.dropdown;
    const isAbove = innerHeight - bottom < offsetHeight && top > offsetHeight;
    if (isAbove) style.top = "auto";
    style.bottom = isAbove ? `${innerHeight - top}px` : "auto";
  });
  document.addEventListener("scroll", follow, { capture: true, passive: true });

  const setReadOnly = (isReadOnly: boolean) => {
    if (isReadOnly) kit.lock();
    else kit.unlock();
    kit.wrapper.classList.toggle("readOnly", isReadOnly);
  };
  if (options.isReadOnly) setReadOnly(true);

  return {
    chosen: read,
    choose: (choices) =>
      quietly(() => {
        earlyEnter = undefined;
        kit.clear(true);
        for (const choice of choices) {
          kit.addOption(choice as never);
          kit.addItem(choice.id, true);
        }
      }),
    rename(id, text) {
      const choice = kit.options[id];
      if (choice) quietly(() => kit.updateOption(id, { ...choice, text }));
    },
    sync: () =>
      quietly(() => {
        if (isSelect) order = [...field.options];
        kit.sync();
      }),
    setReadOnly,
    focus: () => kit.focus(),
    remove() {
      earlyEnter = undefined;
      const { items } = kit;
      document.removeEventListener("scroll", follow, { capture: true });
      // The kit would restore the first options, but code may have written new ones by now, for the next box.
      const options = isSelect ? [...field.options] : [];
      const chosen = chosenOf(options);
      kit.destroy();
      field.removeAttribute("aria-hidden");
      if (isSelect) putOptions(field, options, chosen);
      else field.value = items.join(",");
    },
  };
}
