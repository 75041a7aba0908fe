/*
 * Draws a field that has nothing to send: `val` gives undefined, which leaves it out of the post.
 */
import { fieldEditLabel } from "app/_templates/post-edit/fields-for-edit/fieldEditLabel";
import { FieldEditBase } from "./FieldEditBase";

export class FieldEditLabel extends FieldEditBase {
  override readonly name = "fieldEditLabel";
  protected override readonly template = fieldEditLabel;

  override val(): undefined {
    return undefined;
  }
}
