import { Markup } from "app/_helpers/html";
import { AtomView } from "app/controllers/unbuilt";
import type { Atom } from "app/types/posts";

/** Kinds without a viewer are not shown. */
export function attachments(atoms: Atom[] = []): Markup {
  const drawn = atoms.map((atom) => {
    const Viewer = AtomView[atom.module_type];
    return Viewer ? new Viewer({ data: { ...atom, showPreview: 1, hideDownload: 0 } }).getHTML() : "";
  });
  return new Markup(drawn.join(""));
}
