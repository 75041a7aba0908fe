import { View } from "app/_classes/View";
import { html, type Markup } from "app/_helpers/html";

/** A field in a form of the directory sync. */
export interface FieldDescription {
  /** The field's place in the form. */
  sortOrder: number;
  label?: string;
  /** The name under which the value is sent. */
  id?: string;
  type?: "text" | "number" | "password";
  /** The name of the stored value that fills the field. Without it, the field always starts empty. */
  mapName?: string;
  title?: string;
  body?: string;
}

interface Options {
  items: FieldDescription;
  template: string;
}

/** Draws one kind of field. */
class SyncTypeComponentsBase extends View {
  name = "syncTypeViewDefault";
  readonly options: Options;
  readonly mapName: string;
  readonly sortOrder: number;

  constructor(options: Options) {
    super({ className: "syncTypeView" });
    this.options = options;
    this.mapName = options.items.mapName ?? "";
    this.sortOrder = options.items.sortOrder;
    this.afterInit(options);
  }

  /** Plug-ins can override this method in their own kinds of fields. */
  afterInit(_options: Options): void {}

  getHTML(_value: unknown): Markup | string {
    return "";
  }

  protected wrap(content: Markup): Markup {
    return html`<div class="syncComponentContainer" data-container="${this.options.template}">${content}</div>`;
  }
}

const help = html`<i class="fa fa-question-circle" aria-hidden="true"></i>`;

class SyncTypeComponentsInput extends SyncTypeComponentsBase {
  override name = "input";

  /** Browsers and password managers must not fill in the field. */
  override getHTML(value: unknown): Markup {
    const { label, id, type } = this.options.items;
    return this.wrap(html`<label for="${id}">${label} ${help}</label>
      <input id="${id}" type="${type}" value="${value || ""}" name="fakeinputoverride" autocomplete="new-input" data-lpignore="true">`);
  }
}

/** An input that the form turns into a select box. */
class SyncTypeComponentsDropdown extends SyncTypeComponentsBase {
  override name = "dropdown";

  override getHTML(): Markup {
    const { label, id } = this.options.items;
    return this.wrap(html`<label for="${id}">${label}</label><input id="${id}" autocomplete="nope">`);
  }
}

class SyncTypeComponentsButton extends SyncTypeComponentsBase {
  override name = "button";

  override getHTML(): Markup {
    const { label, id } = this.options.items;
    return this.wrap(html`<button type="button" id="${id}" class="button">${label}</button>`);
  }
}

class SyncTypeComponentsMessage extends SyncTypeComponentsBase {
  override name = "message";

  override getHTML(): Markup {
    const { title, body } = this.options.items;
    return this.wrap(html`<h3>${title} ${help}</h3><p>${body}</p>`);
  }
}

/** The kinds of fields for forms of the directory sync. Plug-ins can add others. */
export const SyncTypeComponents: Record<string, typeof SyncTypeComponentsBase> = {
  base: SyncTypeComponentsBase,
  input: SyncTypeComponentsInput,
  dropdown: SyncTypeComponentsDropdown,
  button: SyncTypeComponentsButton,
  message: SyncTypeComponentsMessage,
};

declare global {
  interface Zelto {
    SyncTypeComponents: typeof SyncTypeComponents;
  }
}
