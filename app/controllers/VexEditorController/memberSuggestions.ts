import { html } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { lookUpPage } from "app/_helpers/lookUp";
import { userAvatar } from "app/_helpers/y/people";
import { caretList } from "app/adapters/caretList";
import type { MemberHit } from "app/types/lookup";
import type { Jodit } from "jodit/esm/jodit.js";

/** The text between "@" and the caret. The "@" must be at the start of the text or follow a blank. */
function typedName(): string {
  const { focusNode, focusOffset = 0 } = getSelection() ?? {};
  if (!(focusNode instanceof Text)) return "";
  return /(?:^|\s)@(\S+)$/.exec(focusNode.data.slice(0, focusOffset))?.[1] ?? "";
}

/** Sorts members first whose name or alias has a word that begins with the typed text. */
function byName(hits: MemberHit[], typed: string): MemberHit[] {
  const isCalled = ({ display_user_name, alias }: MemberHit) =>
    `${display_user_name} ${alias}`
      .toLowerCase()
      .split(" ")
      .some((word) => word.startsWith(typed.toLowerCase()));
  return hits.toSorted((one, other) => Number(isCalled(other)) - Number(isCalled(one)));
}

function drawMember({ user_id, alias, display_user_name, user_avatar_src_t }: MemberHit) {
  const name = display_user_name.trim() || alias;
  const avatar = userAvatar({ user_id, display_user_name: name, user_avatar_src: user_avatar_src_t }, 20, 20);
  return html`${avatar}<span class="selectName" data-id="${user_id}" data-name="${name}">${name}</span>`;
}

/**
 * Suggests members after "@" in a rich text. A mention is plain text, "@" with the alias. Members who are mentioned in
 * a post are also added to the list in the post editor.
 */
export function memberSuggestions({ areMentioned }: { areMentioned: boolean }) {
  const questions = new Latest();
  let editor: Jodit;
  let asked = "";

  const list = caretList<MemberHit>(drawMember, ({ user_id, alias, display_user_name, user_avatar_src_t }) => {
    const { focusNode, focusOffset = 0 } = getSelection() ?? {};
    if (!(focusNode instanceof Text)) return;
    if (areMentioned) ZELTO.postEditView.addToMention(user_id, display_user_name, user_avatar_src_t);
    const start = focusOffset - typedName().length;
    const mention = `${alias}\u00A0`;
    focusNode.replaceData(start, focusOffset - start, mention);
    getSelection()?.collapse(focusNode, start + mention.length);
    editor.synchronizeValues();
  });

  async function suggest(): Promise<void> {
    const typed = typedName();
    if (typed === asked) return;
    asked = typed;
    const signal = questions.next();
    if (!typed) {
      list.hide();
      return;
    }
    const loop_id = ZELTO.postEditView.curLoopId || 0;
    const { hits } = await lookUpPage<MemberHit>({ type: 1, q: typed, loop_id }, { signal });
    list.show(byName(hits, typed));
  }

  const close = () => {
    questions.end();
    asked = "";
    list.hide();
  };

  return {
    hear: (event: KeyboardEvent) => list.hear(event),
    attach(made: Jodit): void {
      editor = made;
      // If the look-up fails, the member can still type the name.
      made.editor.addEventListener("input", () => suggest().catch(() => {}));
      // The kit stops the event "blur".
      made.editor.addEventListener("focusout", close);
    },
  };
}
