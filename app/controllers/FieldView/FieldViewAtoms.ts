/*
 * Draws the attachments stored in a field and starts those that open by themselves. The
 * constructor filters the stored list once, and both the opening calls and the template work from
 * that filtered list. Viewers are looked up by `module_type` in `AtomView`.
 */
import { Markup } from "app/_helpers/html";
import { isInShell } from "app/_helpers/y/platform";
import { type FieldShown, fieldFrame } from "app/_templates/post-view/fields/fieldFrame";
import { AtomView } from "app/controllers/AtomView";
import { openCourse } from "app/controllers/AtomView/openCourse";
import { openDocument } from "app/controllers/AtomView/openDocument";
import { showVideo } from "app/controllers/AtomView/showVideo";
import type { Atom } from "app/types/posts";
import { isEmpty } from "underscore";
import { FieldViewBase, type FieldViewOptions } from "./FieldViewBase";

/** Attachments that belong to a field. Films, courses and documents open by themselves once they are in the page. */
export class FieldViewAtoms extends FieldViewBase {
  override readonly name = "fieldViewAtoms";
  /**
   * Initialised after `super()` has set `options` and before the loop in the constructor runs. A
   * missing value becomes an empty list.
   */
  private readonly atoms = ((this.options.value || []) as Atom[]).filter(({ content }) => !isEmpty(content));
  protected override readonly template = (field: FieldShown) =>
    fieldFrame(field, new Markup(this.atoms.map((atom) => this.drawAtom(atom)).join("")));

  constructor(options: FieldViewOptions) {
    super(options);
    for (const atom of this.atoms) this.open(atom);
  }

  override getHTML(): string {
    // The template draws from `atoms` and not from the value, so a field without a value is
    // stopped here.
    return this.options.value ? super.getHTML() : "";
  }

  private drawAtom(atom: Atom): string {
    // A type without a viewer adds an empty text.
    const Viewer = AtomView[atom.module_type];
    return Viewer ? new Viewer({ data: atom, fieldOptions: this.fieldOptions }).getHTML() : "";
  }

  private open(atom: Atom): void {
    if (atom.module_type === "videos") showVideo(atom, { form_video: this.field_name, type: "private" });
    if (atom.module_type !== "files") return;
    if (atom.content.scorm_folder_url) openCourse(atom);
    else if (!isInShell()) openDocument(atom);
  }
}
