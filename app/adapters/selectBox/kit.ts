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

/** What the look-ups have brought while the member is in the field. */
class Answers {
  /** By the page and the text that were asked for. */
  private readonly asked = new Map<string, Promise<FoundChoices>>();
  /** The ids, by the text that was asked for. */
  readonly found = new Map<string, Set<string>>();
  /** All of them, but for what the member has taken away since. */
  readonly known = new Set<string>();

  /** Asks for each text and page once: the kit asks again for what was typed before. */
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

/** While its options move, a `select` chooses by itself. */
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
    // Until the answer is there. Without a text nobody has asked for anything.
    (text !== "" && answers.known.has(id) && String(kit.options[id]?.text).toLowerCase().includes(text.toLowerCase()));

  /** Enter before the hits are there: it takes the first one as soon as it is. */
  let earlyEnter: { event: KeyboardEvent; text: string } | undefined;
  const isHitSeen = () => Boolean(kit.activeOption && !kit.activeOption.classList.contains("create"));

  /** The kit moves what is chosen to the end of a `select`. */
  let order = isSelect ? [...field.options] : [];

  // The kit would cut the value at every ",": the choices travel as data, and the ids come back below.
  if (!isSelect) field.value = "";
  const kit: TomSelect = new TomSelect(field, {
    ...(isSelect
      ? { allowEmptyOption: true }
      : { valueField: "id", labelField: "text", options: chosen, items: chosen.map(({ id }) => id) }),
    ...(maxItems && { maxItems }),
    ...(!isSearchable && { controlInput: null }),
    ...(options.offersAtOnce && { preload: "focus" }),
    ...(lookUp && {
      // The service has compared the choices with the text.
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
          // The kit drops an answer to what is no longer typed. It would not ask again when the text is,
          delete this.loadedSearches[text];
          // and go on saying that it loads.
          this.refreshOptions(this.isOpen);
        };
        answers.ask(lookUp, text, page).then(
          ({ choices, isFull }) => {
            this.setNextUrl(text, isFull && page + 1);
            show(choices);
            if (earlyEnter?.text !== text || text !== this.inputValue()) return;
            const { event } = earlyEnter;
            earlyEnter = undefined;
            this.onKeyDown(event);
          },
          (reason: Error) => {
            // Not "No results". What failed is asked for again when the text is typed or the list scrolled again.
            failure = reason.message;
            earlyEnter = undefined;
            if (page > 1) this.setNextUrl(text, page);
            // Without a list the next page would throw.
            show([]);
          },
        );
      },
    }),
    plugins: [
      ...(lookUp ? ["virtual_scroll"] : []),
      ...(isSingle ? (isSelect ? [] : ["clear_button"]) : ["remove_button"]),
    ],
    // Left out, the field's own one counts.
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
    // The kit would offer each entry that it has ever had, also what was chosen at the start.
    const search = kit.search.bind(kit);
    kit.hook("instead", "search", (text: string) => {
      const result = search(text);
      return { ...result, items: result.items.filter(({ id }) => isOffered(text, String(id))) };
    });
    kit.on("item_remove", (id: string) => answers.known.delete(id));
    // Until the member comes back the answers may be others: he may have chosen another room for the post.
    kit.on("blur", () => {
      earlyEnter = undefined;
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

  // It takes over the field's classes, and a screen that looks for its field would find two.
  for (const name of field.classList) if (!name.startsWith("ts")) kit.wrapper.classList.remove(name);

  // Its label names the box now.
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
    // A typed text that was not chosen is no change of the field.
    input.addEventListener("change", (event) => event.stopPropagation());
    input.addEventListener(
      "keydown",
      (event) => {
        earlyEnter = undefined;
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
    // The keys of a phone have no names: there the character has arrived.
    input.addEventListener(
      "input",
      (event) => {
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

  /** What may become an entry does; of the rest the member sees that it is still there. */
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

  // Lists hang in the page itself, so that no tray cuts them off. They follow when the tray is scrolled.
  const follow = () => kit.isOpen && kit.positionDropdown();
  kit.hook("after", "refreshOptions", follow);
  /** Above the field where the window ends below it. */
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
        kit.clear(true);
        for (const choice of choices) {
          kit.addOption(choice as never);
          kit.addItem(choice.id, true);
        }
      }),
    sync: () =>
      quietly(() => {
        if (isSelect) order = [...field.options];
        kit.sync();
      }),
    setReadOnly,
    focus: () => kit.focus(),
    remove() {
      const { items } = kit;
      document.removeEventListener("scroll", follow, { capture: true });
      // The kit would bring back the options of the start. By now code may have written others, for the next box.
      const options = isSelect ? [...field.options] : [];
      const chosen = chosenOf(options);
      kit.destroy();
      field.removeAttribute("aria-hidden");
      if (isSelect) putOptions(field, options, chosen);
      else field.value = items.join(",");
    },
  };
}
