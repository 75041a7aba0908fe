import { readDay } from "app/_helpers/readDay";
import { dayHere } from "app/_helpers/storedDay";
import { fieldEditDate } from "app/_templates/post-edit/fields-for-edit/fieldEditDate";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type DatePicker, datePicker } from "app/adapters/datePicker";
import dayjs from "dayjs";
import { FieldEditBase } from "./FieldEditBase";

const format = "DD MMMM, YYYY";

/** The text of a stored day, or an empty one without a day. */
function dayText(stored: unknown): string {
  const midnight = dayHere(stored);
  return midnight ? dayjs.unix(midnight).format(format) : "";
}

/** A day. It is stored as the Unix time at which it begins for the member who picked it. */
export class FieldEditDate extends FieldEditBase {
  override readonly name = "fieldEditDate";
  protected override readonly template = (field: FieldDrawing) =>
    fieldEditDate({ ...field, value: dayText(field.value) });
  private picker?: DatePicker;

  override handlers() {
    return { ...super.handlers(), change: this.takeDay };
  }

  /** A typed day shows as it was understood, for that is what will be saved. Any other text stays, and is marked. */
  private takeDay(): void {
    const day = this.val();
    if (day) this.$editElement.val(dayText(day));
    this.$editElement.attr("aria-invalid", this.typedText() && !day ? "true" : null);
    this.markDirty();
  }

  private typedText(): string {
    return String(this.$editElement.val() ?? "").trim();
  }

  override afterRender(): void {
    const [input] = this.$editElement;
    if (input && !input.disabled) this.picker = datePicker(input, { format });
  }

  /** Midnight of the day in Unix seconds, as text, or false without a day. */
  override val(): string | false {
    const day = readDay(this.typedText());
    return day ? String(day.unix()) : false;
  }

  /** A text that names no day keeps the post from being published, so that it is not lost unnoticed. */
  override get isNeeded(): boolean {
    return super.isNeeded || Boolean(this.typedText());
  }

  protected override isFilled(): boolean {
    return Boolean(this.val());
  }

  override cleanup(): void {
    super.cleanup();
    this.picker?.remove();
  }
}
