/*
 * Describes a kind of post; creating the valid private message form also switches on a flag shared
 * through `flags`.
 */
import { Model } from "app/_helpers/DataLayerOverride";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { flags } from "app/_helpers/y/platform";
import type { Form as FormRecord } from "app/types/forms";

/** A kind of post. */
export class Form extends Model<Partial<FormRecord>> {
  static {
    Form.prototype.idAttribute = "form_id";
  }

  override initialize(): void {
    const isPrivateMessage = looselyEqual(this.id, ZELTO.appSettings?.private_message_form_id);
    // Checked only at creation; a later change of status leaves the flag alone.
    if (isPrivateMessage && this.get("status") === "valid") flags.hasPM = 1;
  }
}
