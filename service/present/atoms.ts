import type { Atom } from "../../app/types/posts.ts";
import type { Organisation } from "../organisation.ts";
import type { AtomRecord } from "../records.ts";

export function presentAtom({ watched, completed_by, text, ...atom }: AtomRecord): Atom {
  return { ...atom, content: { ...atom.content } };
}

/**
 * The attachments of a post or comment. Before it is published, they are sent as drafts. While the author edits it,
 * they are sent under both names, because some editors read the one and some the other.
 */
export function presentAtoms(atoms: AtomRecord[], isDraft: boolean, isEdited: boolean) {
  const presented = atoms.map(presentAtom);
  return { atoms: isDraft ? [] : presented, atom_drafts: isDraft || isEdited ? presented : [] };
}

/**
 * The attachments of a post or comment, in the author's order. With `comment_id` 0 they are those of the post itself.
 */
export const atomsOf = (organisation: Organisation, post_id: number, comment_id = 0): AtomRecord[] =>
  [...organisation.atoms.values()]
    .filter((atom) => atom.post_id === post_id && atom.comment_id === comment_id)
    .sort((one, other) => one.sort_index - other.sort_index);
