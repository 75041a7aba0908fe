/*
 * Lets the member name people, groups, addresses and free text in one box. The id of a choice
 * carries its kind, as in `users-12` or `groups-12`. `toChoice` brings stored entries to that
 * form, `choiceOf` does it for hits of the lookup, and `toEntry` reads the prefix to get back what
 * is stored.
 */
import { html } from "app/_helpers/html";
import { lookUpNames } from "app/_helpers/lookUp";
import { userAvatar } from "app/_helpers/y/people";
import { emailRegex } from "app/_helpers/y/platform";
import { type Choice, type SelectBoxOptions, selectName } from "app/adapters/selectBox";
import type { GroupHit, MemberHit } from "app/types/lookup";
import type { MentionEntry } from "app/types/posts";
import { FieldEditPicker } from "./FieldEditPicker";
import { showFullNames } from "./fullNames";

/** A typed text that names no member and no group is stored as it is. */
type Entry = MentionEntry | Choice | null;

/**
 * Gives a list so that `flatMap` in `stored` drops null entries. The kind is told by the key that
 * is present: `{ user_id: 12, alias: "Ann" }` becomes the id `users-12`. An entry with neither key
 * already is a choice.
 */
function toChoice(entry: Entry): Choice[] {
  if (!entry) return [];
  if ("alias" in entry) return [{ id: `users-${entry.user_id}`, text: String(entry.alias) }];
  if ("group_name" in entry) return [{ id: `groups-${entry.group_id}`, text: String(entry.group_name) }];
  return [entry as Choice];
}

/**
 * The pattern must fit the whole id. `users-12` gives a `user_id` of 12, while `u-Ann` or an
 * address leaves `kind` undefined, and the id and text are stored as they are, without a picture.
 */
function toEntry({ id, text }: Choice): Entry {
  const [, kind, number] = /^(users|groups)-(\d+)$/.exec(id) ?? [];
  if (kind === "users") return { user_id: Number(number), alias: text };
  return kind ? { group_id: Number(number), group_name: text } : { id, text };
}

function choiceOf(hit: MemberHit | GroupHit): Choice {
  if (hit.type === "groups") return { id: hit._id, text: hit.name };
  return { id: hit._id, text: hit.display_user_name.trim() || hit.email_text, avatar: hit.user_avatar_src_t };
}

function drawEntry({ id, text, avatar }: Choice) {
  const picture = id.startsWith("groups-")
    ? html`<i class="fa fa-users" aria-hidden="true"></i>`
    : userAvatar({ display_user_name: text, user_avatar_src: avatar }, 20, 20, "selectResultImg");
  return html`${picture}${selectName(text)}`;
}

/** Splits a pasted text. A long one without other separators is a list of addresses with blanks between them. */
const split = (text: string) => text.split(text.length > 150 && !/[,;\r\n]/.test(text) ? /\s+/ : /[,;\r\n]+/);

/** Names people: members, groups, addresses, or any other text. */
export class FieldEditMention extends FieldEditPicker {
  override readonly name = "fieldEditMention";

  override handlers() {
    // Pictures that are pasted into this field must not become attachments of the post.
    const dropHere = (isHere: boolean) => () => {
      // The flag belongs to the shared `DropView`, so leaving this field has to clear it for the
      // others.
      ZELTO.DropView.disabled = isHere;
    };
    return { ...super.handlers(), focusin: dropHere(true), focusout: dropHere(false) };
  }

  protected override stored(): Choice[] {
    const { fieldVal } = this.options;
    return Array.isArray(fieldVal) ? (fieldVal as Entry[]).flatMap(toChoice) : [];
  }

  override afterRender(): void {
    super.afterRender();
    if (this.box) void showFullNames(this.box);
  }

  protected override toStored = (chosen: Choice[]) => chosen.map(toEntry);

  protected override boxOptions(): SelectBoxOptions {
    const { groupMention, searchAllRooms, postSuCreatorMention } = this.fieldOptions;
    return {
      ...(Number(postSuCreatorMention) === 1 && { maxItems: 1 }),
      isReadOnly: this.isLocked,
      drawOption: drawEntry,
      split,
      // The prefix keeps typed text apart from ids that were looked up: a typed `users-12` gets
      // the id `u-users-12`, which `toEntry` does not take for a member.
      create: (text) => ({ id: emailRegex.test(text) ? text : `u-${text}`, text }),
      lookUp: async (text) => {
        // The room is read at each lookup, not when the box is made, so a post that has moved to
        // another room is searched there.
        const room = searchAllRooms ? {} : { loop_id: ZELTO.postEditView.curLoopId };
        const { hits } = await lookUpNames<MemberHit | GroupHit>({ type: groupMention ? 12 : 1, q: text, ...room });
        return { choices: hits.map(choiceOf), isFull: false };
      },
    };
  }
}
