import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { ModalView } from "./ModalView";
import "app/_css/post-edit/insertCode.css";

/**
 * Asks for a piece of code, and inserts it at the caret of the editor whose advanced options were opened last. No
 * screen opens it; kept for plug-ins.
 */
export class InsertCodeModal extends ModalView {
  override handlers() {
    return {
      ...super.handlers(),
      "tap #insertCodeButton": this.insert,
      ...this.closingAtVeil("#insertCodeContainer"),
    };
  }

  loadModal(): void {
    ZELTO.vexEditor.curEditor?.s.save();
    const heading = t("create_snippet");
    const form = html`<div id="insertCodeContainer">
      <h2>${heading}</h2>
      <textarea aria-label="${heading}" spellcheck="false"></textarea>
      <button type="button" class="button" id="insertCodeButton">${t("insert_snippet")}</button>
    </div>`;
    this.open(form, "500px");
  }

  /** Keeps the dialog open when the page below changes. */
  protected override leave(): void {}

  override close(): void {
    super.close();
    ZELTO.vexEditor.curEditor?.s.restore();
  }

  private insert(): void {
    const code = String(this.$("#insertCodeContainer textarea").val());
    const { curEditor } = ZELTO.vexEditor;
    this.close();
    if (curEditor) ZELTO.vexEditor.insertCodeSnippet(curEditor.element as HTMLTextAreaElement, code);
  }
}

declare global {
  interface Zelto {
    insertCodeModal: InsertCodeModal;
  }
}
