import { AtomList } from "app/controllers/AtomList";
import type { CommentDraft } from "./CommentDraft";

let lists = 0;

/**
 * Shows the attachments of a comment that is being written, in the reply box of a host. Like the text they belong to
 * the draft: uploads go on when the author opens another post.
 */
export function showAtoms(draft: CommentDraft, host: string): AtomList {
  const el = `#${host} #commentAtoms`;
  const { post_id, atoms = [], atom_drafts = [] } = draft.comment.attributes;
  draft.atomList ??= new AtomList(atom_drafts.length > 0 ? atom_drafts : atoms, {
    el,
    settingsName: `commentAtoms${++lists}`,
    atomUrlExtra: () => `&post_id=${post_id}&comment_id=${draft.id}`,
    needHome: () => draft.needId(),
  });
  const { atomList } = draft;
  atomList.el = el;
  ZELTO.DropView.addSettings(atomList.fileSettingsName, { dropZone: `#${host}` });
  return atomList.redraw();
}
