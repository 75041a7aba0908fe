import { View } from "app/_classes/View";
import { html, type Markup } from "app/_helpers/html";
import type { AtomShown } from "app/_templates/post-view/atoms/atomViewFiles";
import type { FieldOptions } from "app/types/forms";

export interface AtomViewOptions {
  data: AtomShown;
  /** The settings of the field that has the attachment. */
  fieldOptions?: FieldOptions;
}

/** Draws one attachment of a post. The post page inserts the markup of `getHTML`, and handles the taps on it. */
export class AtomViewBase extends View {
  readonly name: string = "atomViewDefault";
  readonly options: AtomViewOptions;

  constructor(options: AtomViewOptions) {
    super({ id: `atomView${options.data.atom_id}`, className: "atomView" });
    this.options = options;
  }

  protected readonly template: (atom: AtomShown, options: FieldOptions) => Markup = () =>
    html`<div>[ATOM DISPLAY TYPE NOT SUPPORTED YET]</div>`;

  get commentId(): number {
    return this.options.data.comment_id;
  }

  getHTML(): string {
    const { data, fieldOptions = {} } = this.options;
    return this.template(data, fieldOptions).text;
  }

  /** Called once the markup is in the page. */
  afterRender(): void {}
}
