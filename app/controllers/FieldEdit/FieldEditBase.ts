import { View } from "app/_classes/View";
import { Markup } from "app/_helpers/html";
import { render } from "app/_helpers/render";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { decodeEntities, isJsonString } from "app/_helpers/y/format";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import type { Field } from "app/types/forms";

export interface FieldEditOptions {
  /** A copy of the field's record: editors may add to it. */
  settings: Field;
  /** The value as the service stores it, or an empty text without one. */
  fieldVal: unknown;
}

const decoded = decodeEntities();

/**
 * The editor of one field of a post. A kind of field names its main input and its template, and says which events change
 * the post:
 *
 *     export class FieldEditInput extends FieldEditBase {
 *       override readonly name: string = "fieldEditInput";
 *       protected override readonly template = fieldEditInput;
 *
 *       override handlers() {
 *         return { ...super.handlers(), change: this.markDirty };
 *       }
 *     }
 */
export class FieldEditBase extends View {
  /** The class of the main input. */
  readonly name: string = "fieldEdithidden";
  readonly options: FieldEditOptions;
  /** What is sent in place of an input that `validate` refuses. */
  readonly originalValue: string = "";
  /** Whether the field holds files. Their uploads need its editor even while the post has another form. */
  readonly hasFiles: boolean = false;
  /** The stored value as it was drawn. */
  initValue: unknown;
  private input?: JQuery<HTMLInputElement>;
  private start?: ReturnType<typeof setTimeout>;

  constructor(options: FieldEditOptions) {
    super({ id: `fieldEdit${options.settings.field_id}`, className: "field" });
    this.options = options;
  }

  protected get settings(): Field {
    return this.options.settings;
  }

  /** The stored record of a field. Some posts have it as JSON text; any other text counts as empty. */
  protected storedRecord<Value extends object>(): Partial<Value> {
    const { fieldVal } = this.options;
    const value = typeof fieldVal === "string" && isJsonString(fieldVal) ? JSON.parse(fieldVal) : fieldVal;
    return value && typeof value === "object" ? value : {};
  }

  /** Each kind has its own template. This one is the organisation's, and draws nothing if the page does not have it. */
  protected readonly template: (field: FieldDrawing) => Markup = (field) =>
    new Markup(document.getElementById(this.name) ? render(this.name, field) : "");

  get $editElement(): JQuery<HTMLInputElement> {
    this.input ??= this.$(`.${this.name}`) as JQuery<HTMLInputElement>;
    return this.input;
  }

  /** Draws the field. `val` reads what is drawn, so it needs this first. */
  override render(): this {
    const { fieldVal } = this.options;
    this.initValue = typeof fieldVal === "string" ? decoded(fieldVal) : fieldVal;
    const inputId = `${this.id}Input`;
    this.$el.html(this.template({ inputId, value: this.initValue, ...this.settings }).text);
    // An editor that was taken out of the page has lost its listeners.
    this.delegateEvents();
    this.start = setTimeout(() => this.afterRender(), 1);
    return this;
  }

  /** Called when the editor is in the page, and pickers and select boxes can replace its inputs. */
  afterRender(): void {}

  markDirty(): void {
    ZELTO.postEditView.markDirty();
  }

  validate(_value: unknown): boolean {
    return true;
  }

  protected isFilled(): boolean {
    return Boolean(this.$editElement.val());
  }

  /** Whether the post cannot be published without a value of this field. */
  get isNeeded(): boolean {
    return Boolean(this.settings.required);
  }

  /** Whether a needed field has its value, asked before the post is published. Tells the member if it has none. */
  passRequired(): boolean {
    if (this.isFilled()) return true;
    errorMsg(t("err_empty_fields"));
    this.$editElement.trigger("focus");
    return false;
  }

  /** The value that is sent under the field's name. Undefined leaves the field out. */
  val(): unknown {
    const value = this.$editElement.val();
    return value === undefined || this.validate(value) ? value : this.originalValue;
  }

  /**
   * The present value as the service would store it. When the post gets another form, a field of the same name there
   * starts with it. Kinds that store something else than they send override this.
   */
  typedValue(): unknown {
    return this.val();
  }

  readyForPublish(): boolean {
    return true;
  }

  /** Called when the post is closed or gets another form. Removes all that the editor has added to the page. */
  cleanup(): void {
    clearTimeout(this.start);
  }
}
