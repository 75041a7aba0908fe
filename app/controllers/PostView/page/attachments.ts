import { Markup } from "app/_helpers/html";
import type { AtomShown } from "app/_templates/post-view/atoms/atomViewFiles";
import { AtomView } from "app/controllers/AtomView";
import type { AtomViewBase } from "app/controllers/AtomView/AtomViewBase";
import type { Atom } from "app/types/posts";
import { isEmpty } from "underscore";

const withFiles = { showPreview: 1, hideDownload: 0 } as const;
/** Of an earlier version of a post the file may not be there any more. */
export const withoutFiles = { showPreview: 0, hideDownload: 1 } as const;

/** One that cannot be drawn is left out: the post is there all the same. */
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

/** Kinds without a viewer are not shown, and neither is what has no content. */
export function attachments(
  atoms: Atom[] = [],
  offer: Pick<AtomShown, "showPreview" | "hideDownload"> = withFiles,
): Markup {
  const views = atoms.flatMap((atom) => view(atom, offer));
  // The page is drawn in one go: by then it stands.
  queueMicrotask(() => {
    for (const { viewer } of views) viewer.afterRender();
  });
  return new Markup(views.map(({ markup }) => markup).join(""));
}
