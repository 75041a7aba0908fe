import { Markup } from "app/_helpers/html";
import type { AtomShown } from "app/_templates/post-view/atoms/atomViewFiles";
import { AtomView } from "app/controllers/AtomView";
import type { AtomViewBase } from "app/controllers/AtomView/AtomViewBase";
import type { Atom } from "app/types/posts";
import { isEmpty } from "underscore";

const withFiles = { showPreview: 1, hideDownload: 0 } as const;
/** For earlier versions of a post, whose files may no longer exist. */
export const withoutFiles = { showPreview: 0, hideDownload: 1 } as const;

/** An attachment that cannot be drawn is left out, so that the rest of the post still shows. */
function view(atom: Atom, offer: object): { viewer: AtomViewBase; markup: string }[] {
  const Viewer = AtomView[atom.module_type];
  if (!Viewer || isEmpty(atom.content)) return [];
  try {
    const viewer = new Viewer({ data: { ...atom, ...offer } });
    return [{ viewer, markup: viewer.getHTML() }];
  } catch (failure) {
    console.warn("An attachment was left out", atom.atom_id, failure);
    return [];
  }
}

/** Draws the attachments. Those without content, or of a kind without a view, are not shown. */
export function attachments(
  atoms: Atom[] = [],
  offer: Pick<AtomShown, "showPreview" | "hideDownload"> = withFiles,
): Markup {
  const views = atoms.flatMap((atom) => view(atom, offer));
  // The whole page is drawn in one step, so the attachments are in it by then.
  queueMicrotask(() => {
    for (const { viewer } of views) viewer.afterRender();
  });
  return new Markup(views.map(({ markup }) => markup).join(""));
}
