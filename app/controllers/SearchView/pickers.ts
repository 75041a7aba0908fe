/*
 * Turns text inputs into select boxes that find members or rooms by name. Each picker gives
 * selectBox a lookUp function that fetches one page, maps the hits to choices with string ids, and
 * reports through isFull whether the page was full. The pickers keep no state here; callers read
 * the chosen entries from the returned box.
 */
import { lookUpNames, namesQuery, pageSize } from "app/_helpers/lookUp";
import { requestOrThrow } from "app/_helpers/request";
import { decodeEntities } from "app/_helpers/y/format";
import { emailRegex } from "app/_helpers/y/platform";
import { type Choice, type SelectBox, selectBox } from "app/adapters/selectBox";
import { drawMember, drawRoom } from "app/adapters/selectBox/entries";
import type { MemberHit } from "app/types/lookup";

interface MembersOptions {
  chosen?: Choice[];
  maxItems?: number;
  /** Whether a typed e-mail address can be chosen. */
  takesAddresses?: boolean;
}

/**
 * With takesAddresses, a typed address serves as both id and text, so a chosen id need not be a
 * member's number.
 */
export function membersPicker(field: HTMLInputElement, { takesAddresses, ...options }: MembersOptions): SelectBox {
  return selectBox(field, {
    ...options,
    placeholder: field.placeholder,
    drawOption: drawMember,
    drawChosen: drawMember,
    ...(takesAddresses && { create: (text) => (emailRegex.test(text) ? { id: text, text } : undefined) }),
    lookUp: async (text, page) => {
      const { hits, isFull } = await lookUpNames<MemberHit>({ type: 1, q: text, page });
      const choices = hits.map(({ user_id, display_user_name, email_text, user_avatar_src_t }) => ({
        id: String(user_id),
        text: display_user_name || email_text,
        avatar: user_avatar_src_t,
      }));
      return { choices, isFull };
    },
  });
}

interface FoundRooms {
  posts?: { title: string; content?: { form?: Record<string, { value?: string | number } | undefined> } }[];
}

export function roomsPicker(field: HTMLInputElement): SelectBox {
  return selectBox(field, {
    placeholder: field.placeholder,
    drawOption: drawRoom,
    drawChosen: drawRoom,
    lookUp: async (text, page) => {
      const query = namesQuery({ q: text, page, my: -1 });
      const { posts = [] } = await requestOrThrow<FoundRooms>(`/loops.json?${query}`);
      const decode = decodeEntities();
      const choices = posts.flatMap(({ title, content }) => {
        const { loop_icon, loop_id } = content?.form ?? {};
        // A post without loop_icon or loop_id yields an empty array, which flatMap drops.
        return loop_icon && loop_id
          ? [{ id: String(loop_id.value), text: decode(title), avatar: loop_icon.value }]
          : [];
      });
      // Counts the posts, not the choices: a full page that lost two posts above must still count
      // as full.
      return { choices, isFull: posts.length === pageSize };
    },
  });
}
