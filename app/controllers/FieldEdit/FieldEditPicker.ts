import { fieldOptions } from "app/_helpers/fieldOptions";
import { html, type Markup } from "app/_helpers/html";
import { fieldEditPicker } from "app/_templates/post-edit/fields-for-edit/fieldEditPicker";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type Choice, type SelectBox, type SelectBoxOptions, selectBox } from "app/adapters/selectBox";
import type { FieldOptions } from "app/types/forms";
import { FieldEditBase } from "./FieldEditBase";
import "app/_css/post-edit/pickers.css";

/** Draws an entry that has nothing but a text. */
export const drawText = ({ id, text }: Choice): Markup =>
  html`<span class="selectName" data-val="${id}">${text}</span>`;

/**
 * A field whose values are looked up on the service while the member types. Each kind says what is chosen at first, how
 * the box works, and in which form the service stores the choice.
 */
export abstract class FieldEditPicker extends FieldEditBase {
  protected override readonly template = (field: FieldDrawing) => this.draw({ ...field, value: this.storedIds() });
  protected box?: SelectBox;

  override handlers() {
    return { ...super.handlers(), change: this.markDirty };
  }

  protected draw(field: FieldDrawing): Markup {
    return fieldEditPicker(field, this.name);
  }

  /** What was chosen before, read from `options.fieldVal`. */
  protected abstract stored(): Choice[];
  protected abstract boxOptions(): SelectBoxOptions;
  protected abstract toStored(chosen: Choice[]): unknown;

  protected get fieldOptions(): FieldOptions {
    return fieldOptions(this.settings);
  }

  protected get placeholder(): string {
    const { label } = this.settings;
    return (typeof label === "string" ? label : label?.input) || "Select";
  }

  protected get isLocked(): boolean {
    return Number(this.settings.editable) === 0;
  }

  override afterRender(): void {
    const [field] = this.$editElement;
    if (field) this.box = selectBox(field, { ...this.boxOptions(), chosen: this.stored() });
  }

  override passRequired(): boolean {
    const isChosen = super.passRequired();
    if (!isChosen) this.box?.focus();
    return isChosen;
  }

  override typedValue(): unknown {
    return this.toStored(this.box?.chosen() ?? this.stored());
  }

  override cleanup(): void {
    super.cleanup();
    this.box?.remove();
  }

  private storedIds(): string {
    return this.stored()
      .map(({ id }) => id)
      .join(",");
  }
}
