import { Markup } from "app/_helpers/html";
import { AtomView } from "app/controllers/AtomView";
import type { Atom } from "app/types/posts";

/** Kinds without a viewer are not shown. */
export function attachments(atoms: Atom[] = []): Markup {
  const views = atoms.flatMap((atom) => {
    const Viewer = AtomView[atom.module_type];
    return Viewer ? [new Viewer({ data: { ...atom, showPreview: 1, hideDownload: 0 } })] : [];
  });
  // The page is drawn in one go: by then it stands.
  queueMicrotask(() => {
    for (const view of views) view.afterRender();
  });
  return new Markup(views.map((view) => view.getHTML()).join(""));
}
