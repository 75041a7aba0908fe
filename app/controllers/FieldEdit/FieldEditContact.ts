/*
 * Lets the member choose one person or room and word the button that reaches it. `contactOf`
 * brings a hit of the lookup to one record shape, and `toChoice` makes that record the id of a
 * choice, as JSON text. `val` parses the id again and adds the button's text, so saving needs no
 * second lookup.
 */
import { html } from "app/_helpers/html";
import { lookUpNames } from "app/_helpers/lookUp";
import { t } from "app/_helpers/translator";
import { userAvatar } from "app/_helpers/y/people";
import { fieldEditContact } from "app/_templates/post-edit/fields-for-edit/fieldEditPicker";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type Choice, type SelectBoxOptions, selectName } from "app/adapters/selectBox";
import type { MemberHit, RoomHit } from "app/types/lookup";
import type { ContactValue } from "app/types/posts";
import { FieldEditPicker } from "./FieldEditPicker";

type Contact = Omit<ContactValue, "button_label">;

/** The id of a choice is its whole record as text, which is all that the service stores of a contact. */
const toChoice = ({ id, image, type, name }: Contact): Choice => ({
  id: JSON.stringify({ id, image, type, name }),
  text: name,
  image,
});

function contactOf(hit: MemberHit | RoomHit): Contact {
  if (hit.type === "loop") {
    // A room without an icon gets the app's, or an empty text if there is none either.
    const image = hit.loop_icon || (ZELTO.appSettings?.app_icon_url ?? "");
    return { type: "loop", id: hit.loop_id_i, image, name: hit.name };
  }
  // A name of nothing but blanks counts as none, and the address takes its place.
  const name = hit.display_user_name.trim() || hit.email_text;
  return { type: "users", id: hit.user_id, image: hit.user_avatar_src_t, name };
}

/** One person or room that readers can contact by a button. */
export class FieldEditContact extends FieldEditPicker {
  override readonly name = "fieldEditContact";

  override handlers() {
    return { ...super.handlers(), "input .fieldEditContactInput": this.markDirty };
  }

  protected override draw(field: FieldDrawing) {
    return fieldEditContact(field, this.storedRecord<ContactValue>().button_label ?? t("contact"));
  }

  protected override stored(): Choice[] {
    const contact = this.storedRecord<ContactValue>();
    // A record without an id leaves the box empty, even if it has a button text.
    return contact.id ? [toChoice(contact as Contact)] : [];
  }

  override val(): string {
    const chosen = String(this.$editElement.val() ?? "");
    // A button text without a contact is not sent: the result is then `originalValue`.
    if (!chosen) return this.originalValue;
    const { id, image, type, name }: Contact = JSON.parse(chosen);
    return JSON.stringify({ button_label: this.$(".fieldEditContactInput").val(), id, image, type, name });
  }

  /**
   * The button's text is no part of a choice, so the stored form is read from the inputs and the
   * chosen list is ignored.
   */
  protected override toStored = () => this.val();

  protected override boxOptions(): SelectBoxOptions {
    return {
      maxItems: 1,
      drawOption: ({ text, image }) =>
        html`${userAvatar({ display_user_name: text, user_avatar_src: image }, 20, 20, "selectResultImg")}${selectName(text)}`,
      lookUp: async (text) => {
        const { hits } = await lookUpNames<MemberHit | RoomHit>({ type: 10, q: text });
        return { choices: hits.map((hit) => toChoice(contactOf(hit))), isFull: false };
      },
    };
  }
}
