import { fieldEditDate } from "app/_templates/post-edit/fields-for-edit/fieldEditDate";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type DatePicker, datePicker } from "app/adapters/datePicker";
import dayjs from "dayjs";
import { FieldEditBase } from "./FieldEditBase";

const format = "DD MMMM, YYYY";

/** Stored as Unix seconds, shown as the member's own day. */
export class FieldEditDate extends FieldEditBase {
  override readonly name = "fieldEditDate";
  protected override readonly template = (field: FieldDrawing) => {
    const seconds = Number(field.value);
    return fieldEditDate({ ...field, value: seconds ? dayjs.unix(seconds).format(format) : "" });
  };
  private picker?: DatePicker;

  override handlers() {
    return { ...super.handlers(), change: this.markDirty };
  }

  override afterRender(): void {
    const [input] = this.$editElement;
    if (input && !input.disabled) this.picker = datePicker(input, { format });
  }

  /** Midnight of the day as text; false for none. */
  override val(): string | false {
    const day = dayjs(String(this.$editElement.val() ?? ""));
    return day.isValid() && String(day.unix());
  }

  override cleanup(): void {
    super.cleanup();
    this.picker?.remove();
  }
}
