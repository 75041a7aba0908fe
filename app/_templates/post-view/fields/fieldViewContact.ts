import { html, type Markup } from "app/_helpers/html";
import type { ContactValue } from "app/types/posts";
import { type FieldShown, fieldFrame } from "./fieldFrame";

/** A button that leads to the person or room. The page reads the record from `data-value`. */
export const fieldViewContact = (field: FieldShown, contact?: ContactValue): Markup =>
  fieldFrame(
    field,
    contact &&
      html`<div class="contactBtnWrapper">
        <button type="button" class="button contactBtn" data-value="${JSON.stringify(contact)}">${contact.button_label}</button>
      </div>`,
  );
