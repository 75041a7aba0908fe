/*
 * Shows a dialog with a text input and a select box, and passes both values to
 * `ZELTO.syncManagementView`. Opening it waits for the template and the select box, which are
 * loaded on demand. A tap on the button and the Enter key both end in `confirm`, which closes the
 * dialog only after the service has accepted the pair.
 */
import { screenBody } from "app/_classes/screenBody";
import { showBusy } from "app/_helpers/showBusy";
import { tellFailure } from "app/_helpers/tellFailure";
import type { SelectBox } from "app/adapters/selectBox";
import { ModalView } from "./ModalView";

const body = screenBody(
  async () => ({
    ...(await import("app/_templates/admin/syncDialogs")),
    ...(await import("app/adapters/selectBox/chooseOne")),
  }),
  "administrators",
);

/** Asks for a directory attribute, and the profile field that it is copied to. */
export class AddNewAttributeModal extends ModalView {
  private field?: SelectBox;

  override handlers() {
    return {
      ...super.handlers(),
      "tap #uAButtonConfirm": this.confirm,
      "keydown #adAttributeName": this.confirmByEnter,
      ...this.closingAtVeil("#attributeModal"),
    };
  }

  loadModal(freeFieldNames: string[]): void {
    body.into(this.body, ({ attributeDialog, chooseOne }) => {
      this.open(attributeDialog());
      const [input] = this.$("#uaAttributeModalDropdown") as JQuery<HTMLInputElement>;
      // Without its input the select box cannot be built, and `field` keeps its former value.
      if (!input) return;
      const choices = freeFieldNames.map((name) => ({ id: name, text: name }));
      this.field = chooseOne(input, choices);
      this.$("#adAttributeName").trigger("focus");
    });
  }

  private confirmByEnter({ originalEvent }: JQuery.TriggeredEvent): void {
    const { key, isComposing } = originalEvent as KeyboardEvent;
    // Enter that ends an input method's composition must not send the half-typed name. `:enabled`
    // makes the key do nothing while the button is disabled.
    if (key === "Enter" && !isComposing) this.$("#uAButtonConfirm:enabled").trigger("tap");
  }

  /** The typed text stays until the service has accepted it. */
  private async confirm({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
    const setBack = showBusy(currentTarget);
    try {
      // With nothing chosen, the profile field is sent as an empty text.
      await ZELTO.syncManagementView.addNewAttribute({
        ad_field_name: String(this.$("#adAttributeName").val()),
        zelto_field_name: this.field?.chosen()[0]?.id ?? "",
      });
      // Another dialog may be open by now.
      if (currentTarget.isConnected) this.close();
    } catch (failure) {
      tellFailure(failure);
      setBack();
    }
  }

  override close(): void {
    // `field` is still unset if the dialog is closed before its contents were drawn.
    this.field?.remove();
    super.close();
  }
}

declare global {
  interface Zelto {
    addNewAttributeModal: AddNewAttributeModal;
  }
}
