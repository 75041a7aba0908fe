/*
 * Hands the field to the `fieldViewMulti` template; `FieldViewBase` does everything else.
 */
import { fieldViewMulti } from "app/_templates/post-view/fields/fieldViewChoice";
import { FieldViewBase } from "./FieldViewBase";

export class FieldViewDatasetSelect extends FieldViewBase {
  override readonly name = "fieldViewMulti";
  protected override readonly template = fieldViewMulti;
}
