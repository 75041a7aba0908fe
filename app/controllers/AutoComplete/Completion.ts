import type { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import jQuery from "jquery";
import { AutoCompleteDropDown } from "./AutoCompleteDropDown";
import { complete, currentWord } from "./currentWord";

type Field = HTMLInputElement | HTMLTextAreaElement;

/**
 * Completes words in inputs of the class "autoComplete": members after "@", hashtags after "#", and both after a
 * capital letter. It serves one input at a time, from the first key in it until it loses the focus.
 */
export class Completion {
  active = false;
  private field?: Field;
  /** If set, words with other symbols are not completed in this input. */
  private onlySymbol?: string;
  private last = { symbol: "", word: "" };
  /** The last chosen name or hashtag, without "@". */
  private completed?: string;
  /** The text before the last choice, which Backspace restores if it is the next key. */
  private backup?: { text: string; caret: number };
  /** Enter begins a new line, unless the member has moved to a row or is typing a mention. */
  private allowEnter = false;
  /** The list has used the key that is being pressed, so its release must not start a look-up. */
  private ignoreNext = false;
  private readonly dropDown = new AutoCompleteDropDown(
    () => this.chooseSelected(),
    (first) => {
      this.allowEnter = first.get("type") === 1 && this.last.symbol === "@";
    },
  );

  /** Called with every key while no input is being served. */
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

  /** Returns whether the list has used the key. */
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
    // A hashtag that was typed without choosing one counts as well.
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

  /**
   * Writes "@kim" or "#plan" in place of the word at the caret, and closes the list. Returns false if there is no word
   * to replace.
   */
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

  /**
   * A choice is also added to the hashtags or mentions of the post that is being written, but a member who is mentioned
   * in a comment is not.
   */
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
