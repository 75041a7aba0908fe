import { t } from "app/_helpers/translator";
import "app/_css/post-view/post-dialogs.css";
import { html } from "app/_helpers/html";
import { ModalView } from "./ModalView";

/** The message that is shown while the service copies a post. */
export class ClonePostMsgModal extends ModalView {
  override handlers() {
    return { ...super.handlers(), ...this.closingAtVeil("#clonePostMsgLoaderContainer") };
  }

  loadModal(): void {
    const notice = html`<div id="clonePostMsgLoaderContainer" role="status">
      <h2 class="clonePostLoaderHeader">${t("cloning_post")}</h2>
      <i class="fa fa-spinner fa-spin" aria-hidden="true"></i>
    </div>`;
    this.open(notice);
  }

  /** Closes the message, unless another dialog has replaced it. */
  override close(): void {
    if (this.$("#clonePostMsgLoaderContainer").length > 0) super.close();
  }
}

declare global {
  interface Zelto {
    clonePostMsgModal: ClonePostMsgModal;
  }
}
