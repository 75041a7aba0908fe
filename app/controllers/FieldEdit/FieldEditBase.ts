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
  /** As the service stores it; an empty text for none. */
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
  /** It holds files: on their way they need it, also while the post has another form. */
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

  /** A value that is a record: some posts bring it as JSON text. Any other text is none. */
  protected storedRecord<Value extends object>(): Partial<Value> {
    const { fieldVal } = this.options;
    const value = typeof fieldVal === "string" && isJsonString(fieldVal) ? JSON.parse(fieldVal) : fieldVal;
    return value && typeof value === "object" ? value : {};
  }

  /** Only a field without a kind is drawn by the organisation's own template, where the page has one. */
  protected readonly template: (field: FieldDrawing) => Markup = (field) =>
    new Markup(document.getElementById(this.name) ? render(this.name, field) : "");

  get $editElement(): JQuery<HTMLInputElement> {
    this.input ??= this.$(`.${this.name}`) as JQuery<HTMLInputElement>;
    return this.input;
  }

  /** From here on `val` reads the page. */
  override render(): this {
    const { fieldVal } = this.options;
    this.initValue = typeof fieldVal === "string" ? decoded(fieldVal) : fieldVal;
    const inputId = `${this.id}Input`;
    this.$el.html(this.template({ inputId, value: this.initValue, ...this.settings }).text);
    // One that was in the page before has lost them.
    this.delegateEvents();
    this.start = setTimeout(() => this.afterRender(), 1);
    return this;
  }

  /** The editor stands in the page: pickers and boxes can be put over its inputs. */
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

  /** The post cannot be published without its value. */
  get isNeeded(): boolean {
    return Boolean(this.settings.required);
  }

  /** Asked of needed fields before the post is published. */
  passRequired(): boolean {
    if (this.isFilled()) return true;
    errorMsg(t("err_empty_fields"));
    this.$editElement.trigger("focus");
    return false;
  }

  /** What is sent under the field's name; undefined leaves it out. */
  val(): unknown {
    const value = this.$editElement.val();
    return value === undefined || this.validate(value) ? value : this.originalValue;
  }

  /**
   * The same in the form in which the service stores it, for the editor of the same field in another form. Where the
   * two forms differ the kind says how.
   */
  typedValue(): unknown {
    return this.val();
  }

  readyForPublish(): boolean {
    return true;
  }

  /** Another form takes the place, or the post is closed: nothing of the editor stays. */
  cleanup(): void {
    clearTimeout(this.start);
  }
}
