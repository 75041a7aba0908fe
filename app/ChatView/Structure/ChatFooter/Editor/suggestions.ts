/*
 * Offers completions for the word before the caret and puts the chosen one in its place. Keys and
 * changes of the text lead to a throttled check, which reads the last word and either fills the
 * list, starts a member search or closes everything. The word that the list was filled for, the
 * Escape mark and the current search are shared by these steps, so that a repeated check or a late
 * answer doesn't disturb what the user sees.
 */
import { escapeHtml, html, type Markup } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { userAvatar } from "app/_helpers/y/people";
import { caretList } from "app/adapters/caretList";
import { insertCodeBlock } from "app/controllers/VexEditorController/codeBlocks";
import type { SearchEntity } from "app/types/lookup";
import { throttle } from "es-toolkit";
import type { Jodit } from "jodit/esm/jodit.js";
import { emojiOfEmoticon, searchEmoji } from "./emoji";
import { getEmojiLastWord, getLastWord, handleGraphemeBackspace, isCaretAtEnd, replaceLastWord } from "./text";

export type MemberSearch = (text: string) => Promise<SearchEntity[]>;

interface Suggestion {
  label: Markup;
  /** Markup. */
  replaceText: string;
}

function memberSuggestion({ typeSpecificProps }: SearchEntity): Suggestion[] {
  const { id, alias, displayName, avatarSrc } = typeSpecificProps;
  if (!alias) return [];
  const avatar = userAvatar({ user_id: id, display_user_name: displayName, user_avatar_src: avatarSrc }, 22, 22);
  // Some members have a name of blanks alone.
  const label = html`${avatar}<span>${String(displayName ?? "").trim() || `@${alias}`}</span>`;
  // The alias is escaped because this text is inserted as markup.
  return [{ label, replaceText: `<a href="">@${escapeHtml(String(alias))}</a>&nbsp;` }];
}

function emojiSuggestions(typed: string): Suggestion[] {
  const found = searchEmoji(typed.slice(1)).map(({ native, colons }) => ({
    label: html`${native} ${colons}`,
    replaceText: native,
  }));
  const meant = emojiOfEmoticon(typed);
  // The emoticon's own emoji comes first: ":D" offers 😀 and then the emoji found for "d".
  return meant ? [{ label: html`${meant} ${typed}`, replaceText: meant }, ...found] : found;
}

const codeMark = "```";

/** Suggests members after "@" and emoji after ":". Also replaces emoticons, and three backquotes by a block of code. */
export function roomSuggestions(editor: Jodit, searchMembers: MemberSearch) {
  const questions = new Latest();
  /** No list opens after Escape or a choice, until the next key. */
  let isEscaped = false;
  /** The word that the open list belongs to. */
  let offeredFor = "";

  const list = caretList<Suggestion>(
    ({ label }) => label,
    ({ replaceText }) => {
      // This is set before the text changes, since that change asks for another check, which could
      // open a list again.
      isEscaped = true;
      const word = getLastWord(editor);
      replaceLastWord(editor, getEmojiLastWord(word) || word, replaceText);
    },
    { isAbove: true },
  );

  function offer(word: string, suggestions: Suggestion[]): void {
    // An empty result isn't remembered, so the same word is looked up again at the next check, for
    // example once the members are loaded.
    offeredFor = suggestions.length > 0 ? word : "";
    list.show(suggestions);
  }

  function close(): void {
    questions.end();
    offeredFor = "";
    list.hide();
  }

  async function offerMembers(word: string): Promise<void> {
    const signal = questions.next();
    const members = await searchMembers(word.slice(1));
    // An answer that comes after a newer question or after closing is dropped.
    if (!signal.aborted) offer(word, members.flatMap(memberSuggestion));
  }

  function beginCode(): void {
    replaceLastWord(editor, codeMark, "");
    insertCodeBlock(editor);
  }

  function checkNow(): void {
    const word = getLastWord(editor);
    const emoji = getEmojiLastWord(word);
    if (isEscaped || document.activeElement !== editor.editor) close();
    // The list for this word is open, and keeps its marked row.
    else if (word && word === offeredFor) return;
    else if (emoji.length > 1) {
      // A member search still under way must not replace the emoji with its answer.
      questions.end();
      offer(word, emojiSuggestions(emoji));
    } else if (word.startsWith("@")) {
      // After a failed look-up there are no suggestions.
      offerMembers(word).catch(() => {});
    } else if (!word.startsWith("#")) {
      close();
      if (word === codeMark) beginCode();
    }
  }
  const check = throttle(checkNow, 50);

  function replaceEmoticon(): void {
    const word = getLastWord(editor);
    // This runs before the space goes in, while the emoticon is still the last word.
    const emoji = isCaretAtEnd(editor) && emojiOfEmoticon(word);
    if (emoji) replaceLastWord(editor, word, emoji);
  }

  return {
    check,
    /** Returns true when the text must not hear of this key. */
    hear(event: KeyboardEvent): boolean {
      if (list.hear(event)) {
        // Arrows only move the mark, so the word stays and the next check leaves the list alone.
        offeredFor = event.key.startsWith("Arrow") ? offeredFor : "";
        // A choice has already set this to true, and a plain assignment would undo it.
        isEscaped ||= event.key === "Escape";
        return true;
      }
      if (event.key === "Backspace") handleGraphemeBackspace();
      if (event.key === " ") replaceEmoticon();
      isEscaped = event.key === "Escape";
      check();
      return false;
    },
    close() {
      // A check that still waits in the throttle could otherwise open the list again.
      check.cancel();
      close();
    },
  };
}
