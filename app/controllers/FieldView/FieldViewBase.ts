import { View } from "app/_classes/View";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import * as format from "app/_helpers/y/format";
import * as richText from "app/_helpers/y/richText";
import type { Post } from "app/_models/Post";
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import type { Field, FieldOptions } from "app/types/forms";

export interface FieldViewOptions {
  settings: Field;
  /** The value as the post stores it. */
  value: unknown;
  postId: number;
  /** The post's room. */
  loopId: number;
  /** The post's author. */
  userId: number;
  model?: Post;
}

type TextFunction = (value: unknown) => unknown;

/** The functions that a field's filter can name. They make a text of a value, and can do nothing else. */
const textFunctions = new Map(Object.entries({ ...format, ...richText } as unknown as Record<string, TextFunction>));

/**
 * Shows one field of a post. Each kind of field names the template that draws it:
 *
 *     export class FieldViewDate extends FieldViewBase {
 *       override readonly name = "fieldViewDate";
 *       protected override readonly template = fieldViewDate;
 *     }
 *
 * The post page inserts the markup of `getHTML`, and handles the taps on it.
 */
export class FieldViewBase extends View {
  readonly name: string = "fieldViewDefault";
  readonly options: FieldViewOptions;

  constructor(options: FieldViewOptions) {
    super({ id: `fieldView${options.settings.field_id}`, className: "fieldView" });
    this.options = options;
  }

  /** Each kind has its own template. This one is the organisation's, and draws nothing if the page does not have it. */
  protected readonly template: (field: FieldShown) => Markup = (field) =>
    new Markup(document.getElementById(this.name) ? render(this.name, field) : "");

  get field_name(): string {
    return this.options.settings.name;
  }

  get fieldOptions(): FieldOptions {
    return fieldOptions(this.options.settings);
  }

  /** The markup of the field; an empty text draws nothing. */
  getHTML(): string {
    const raw = this.mapped(this.options.value);
    return this.draw(this.doMod(raw), raw);
  }

  /** The value with the filter, prefix and suffix that the form sets for the field. */
  doMod(value: unknown): unknown {
    const { filter, prefix = "", suffix = "" } = this.fieldOptions;
    if (value === undefined || value === null) return value;
    const filtered = (filter && textFunctions.get(filter)?.(value)) ?? value;
    return prefix || suffix ? `${prefix}${filtered}${suffix}` : filtered;
  }

  /** Draws the stored value into an element of its own. */
  override render(): this {
    const { value } = this.options;
    this.$el.html(this.draw(value));
    return this;
  }

  val(): unknown {
    return this.$(`.${this.name}`).first().val();
  }

  protected draw(value: unknown, raw = value): string {
    const { settings, postId: post_id, loopId: loop_id, userId: user_id, model } = this.options;
    return this.template({ post_id, loop_id, user_id, model, value, raw, parent: this, ...settings }).text;
  }

  /** If the field has a table of values, the post stores one of the values, and readers see its key. */
  private mapped(value: unknown): unknown {
    const { values } = this.options.settings as { values?: unknown };
    if (!values || typeof values !== "object") return value;
    return Object.entries(values).findLast(([, stored]) => looselyEqual(stored, value))?.[0] ?? value;
  }
}
