import type { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import jQuery from "jquery";
import { AutoCompleteDropDown } from "./AutoCompleteDropDown";
import { complete, currentWord } from "./currentWord";

type Field = HTMLInputElement | HTMLTextAreaElement;

/**
 * Completes what is typed into inputs of the class "autoComplete": members after "@", hashtags after "#", and either after a
 * capital letter. One input at a time, from the first key in it until it loses the focus.
 */
export class Completion {
  active = false;
  private field?: Field;
  /** The only sign that counts in this input. */
  private onlySymbol?: string;
  private last = { symbol: "", word: "" };
  /** What was chosen last, without "@". */
  private completed?: string;
  /** Right after a choice: what Backspace brings back. */
  private backup?: { text: string; caret: number };
  /** Enter ends a line, until the member has gone to a row or is about to mention somebody. */
  private allowEnter = false;
  /** The key that is down belongs to the list. */
  private ignoreNext = false;
  private readonly dropDown = new AutoCompleteDropDown(
    () => this.chooseSelected(),
    (first) => {
      this.allowEnter = first.get("type") === 1 && this.last.symbol === "@";
    },
  );

  /** Called with every key while no input is attended to. */
  newFocus(event: JQuery.TriggeredEvent): void {
    const field = document.activeElement as Field;
    if (!field.classList.contains("autoComplete")) return;
    this.active = true;
    this.field = field;
    this.onlySymbol = field.classList.contains("onlyMentions") ? "@" : undefined;
    this.dropDown.setup(field);
    jQuery(field).on({
      "keydown.autoComplete": (key) => this.onKeyDown(key),
      "keyup.autoComplete": () => this.onKeyUp(),
      "release.autoComplete": () => this.wordChange(),
      "blur.autoComplete": () => this.onBlur(),
    });
    this.onKeyDown(event);
  }

  private onKeyDown(event: JQuery.TriggeredEvent): void {
    this.dropDown.place();
    const { backup } = this;
    this.backup = undefined;
    const used = event.key === "Backspace" && backup ? this.write(backup) : this.hearListKey(event.key ?? "");
    if (!used) return;
    event.preventDefault();
    this.ignoreNext = true;
  }

  /** True: the key was for the list. */
  private hearListKey(key: string): boolean {
    if (!this.dropDown.visible) return false;
    switch (key) {
      case "Enter":
        return this.allowEnter && this.chooseSelected();
      case "Tab":
        return this.chooseSelected();
      case "ArrowDown":
      case "ArrowUp":
        this.dropDown.move(key === "ArrowDown" ? 1 : -1);
        this.allowEnter = true;
        return true;
      case "Escape":
        this.dropDown.hide();
        return true;
      default:
        return false;
    }
  }

  private onKeyUp(): void {
    if (!this.ignoreNext) this.wordChange();
    this.ignoreNext = false;
  }

  private onBlur(): void {
    this.active = false;
    this.last = { symbol: "", word: "" };
    this.dropDown.hide(true);
    jQuery(this.field ?? []).off(".autoComplete");
  }

  private wordChange(): void {
    const { before, after } = this.read();
    const found = currentWord(before, after, this.completed);
    if (found?.word) {
      const { symbol, word } = found;
      this.last = { symbol, word };
      this.allowEnter = false;
      if (!this.onlySymbol || this.onlySymbol === symbol) this.dropDown.lookUp(word, symbol);
      return;
    }
    // A hashtag that was typed to its end counts as well.
    if (this.last.symbol === "#") ZELTO.postEditView.addToHashtags(this.last.word);
    this.last = { symbol: "", word: "" };
    this.dropDown.hide();
  }

  private read() {
    const { value = "", selectionStart } = this.field ?? {};
    const caret = selectionStart ?? value.length;
    return { text: value, caret, before: value.slice(0, caret), after: value.slice(caret) };
  }

  private write({ text, caret }: { text: string; caret: number }): true {
    jQuery(this.field ?? [])
      .val(text)
      .selectRange(caret, caret);
    this.field?.dispatchEvent(new InputEvent("input", { bubbles: true }));
    return true;
  }

  private chooseSelected(): boolean {
    const { before, after } = this.read();
    const item = this.dropDown.getSelected();
    if (!item || !currentWord(before, after, this.completed)) return false;
    return this.finishAutoComplete(this.take(item));
  }

  /** Writes "@kim" or "#plan" in place of the word at the caret, and closes the list. False: there is no such word. */
  finishAutoComplete(choice: string): boolean {
    const { text, caret, before, after } = this.read();
    const word = currentWord(before, after, this.completed);
    if (!word) return false;
    this.write(complete(before, after, word, choice));
    this.last = { symbol: "", word: "" };
    this.completed = choice.replace("@", "");
    this.backup = { text, caret };
    this.dropDown.hide();
    return true;
  }

  /** What is chosen also goes to the lists of the post that is being written, but not from its comments. */
  private take({ attributes }: AutoCompleteItem): string {
    const { type, user_id = 0, alias = "", name = "", avatar = "" } = attributes;
    if (type === 2) {
      ZELTO.postEditView.addToHashtags(name);
      return `#${name}`;
    }
    const isComment = this.field?.classList.contains("replyTextAreaNew");
    if (!isComment) ZELTO.postEditView.addToMention(user_id, name.trim() || alias, avatar);
    return `@${alias}`;
  }
}
