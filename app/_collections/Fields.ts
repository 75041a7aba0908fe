import { Collection } from "app/_helpers/DataLayerOverride";
import { Field } from "app/_models/Field";

/** The fields of forms, as answers hold them. No screen reads them here; they are kept for plug-ins. */
export class Fields extends Collection<Field> {
  static {
    Fields.prototype.model = Field;
    Fields.prototype.resource = "fields";
  }
}

declare global {
  interface Zelto {
    fields: Fields;
  }
}
