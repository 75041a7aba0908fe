import { partMissing } from "app/_helpers/partMissing";
import type { NavEditor } from "./NavEditor";

/**
 * The editor of the older menu, for plug-ins that still open it. The present menu is edited by
 * `_components/MenuEditor`.
 */
export class NavEditorView {
  private editor: NavEditor | undefined;

  async loadEditor(): Promise<void> {
    ZELTO.leftQuickNav.freezeOpen();
    try {
      const { openNavEditor } = await import("./NavEditor");
      this.editor?.close();
      this.editor = await openNavEditor();
    } catch {
      ZELTO.leftQuickNav.unFreeze();
      partMissing();
    }
  }

  closeEditor(): void {
    this.editor?.close();
  }
}

declare global {
  interface Zelto {
    navEditorView: NavEditorView;
  }
}
