import { Markup } from "app/_helpers/html";
import type { AtomShown } from "app/_templates/post-view/atoms/atomViewFiles";
import { AtomView } from "app/controllers/AtomView";
import type { Atom } from "app/types/posts";

const withFiles = { showPreview: 1, hideDownload: 0 } as const;
/** Of an earlier version of a post the file may not be there any more. */
export const withoutFiles = { showPreview: 0, hideDownload: 1 } as const;

/** Kinds without a viewer are not shown. */
export function attachments(
  atoms: Atom[] = [],
  offer: Pick<AtomShown, "showPreview" | "hideDownload"> = withFiles,
): Markup {
  const views = atoms.flatMap((atom) => {
    const Viewer = AtomView[atom.module_type];
    return Viewer ? [new Viewer({ data: { ...atom, ...offer } })] : [];
  });
  // The page is drawn in one go: by then it stands.
  queueMicrotask(() => {
    for (const view of views) view.afterRender();
  });
  return new Markup(views.map((view) => view.getHTML()).join(""));
}
