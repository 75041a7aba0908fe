import { Model } from "app/_helpers/DataLayerOverride";
import type { Field as FieldRecord } from "app/types/forms";

/** A field of a form. */
export class Field extends Model<Partial<FieldRecord>> {
  static {
    Field.prototype.idAttribute = "field_id";
  }
}
