/*
 * Draws the contact of a post's field. The template receives a contact if it has an id and is a
 * user or a room the reader can post in.
 */
import { looselyEqual } from "app/_helpers/looselyEqual";
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewContact } from "app/_templates/post-view/fields/fieldViewContact";
import type { ContactValue } from "app/types/posts";
import { FieldViewBase } from "./FieldViewBase";

/** Only members who may post in a room can contact it. */
const isReachable = ({ type, id }: ContactValue): boolean =>
  type === "users" || (type === "loop" && ZELTO.loops.loopsCanPostIn().some((room) => looselyEqual(room.id, id)));

export class FieldViewContact extends FieldViewBase {
  override readonly name = "fieldViewContact";
  protected override readonly template = (field: FieldShown) => {
    // A post that is not in `ZELTO.posts` counts as not archived.
    const isArchived = ZELTO.posts.get(field.post_id)?.get("status") === "archived";
    if (isArchived) return fieldViewContact({ ...field, label: "" });
    const contact = (field.raw || {}) as ContactValue;
    // The raw value is used because a prefix or suffix would turn the record into text.
    return fieldViewContact(field, contact.id && isReachable(contact) ? contact : undefined);
  };
}
