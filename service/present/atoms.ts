import type { Atom } from "../../app/types/posts.ts";
import type { Organisation } from "../organisation.ts";
import type { AtomRecord } from "../records.ts";

export function presentAtom({ watched, completed_by, text, ...atom }: AtomRecord): Atom {
  return { ...atom, content: { ...atom.content } };
}

/**
 * The attachments of a post or comment. Before it is published they travel as drafts; while its author edits it he gets
 * them under both names, because the editors look in either.
 */
export function presentAtoms(atoms: AtomRecord[], isDraft: boolean, isEdited: boolean) {
  const presented = atoms.map(presentAtom);
  return { atoms: isDraft ? [] : presented, atom_drafts: isDraft || isEdited ? presented : [] };
}

/** In the order that their author gave them. `comment_id` 0: those of the post itself. */
export const atomsOf = (organisation: Organisation, post_id: number, comment_id = 0): AtomRecord[] =>
  [...organisation.atoms.values()]
    .filter((atom) => atom.post_id === post_id && atom.comment_id === comment_id)
    .sort((one, other) => one.sort_index - other.sort_index);
