import { Model } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";

/** A record of a list that draws itself. */
// biome-ignore lint/suspicious/noExplicitAny: as the framework's own models without a record's type
export class ListItem<Attributes extends Record<string, any> = any> extends Model<Attributes> {
  static {
    ListItem.prototype.cidPrefix = "li";
  }

  /** "dragLock" keeps an item in its place. */
  get className(): string {
    return "";
  }

  get elId(): string {
    return `listItem${this.cid}`;
  }

  /** Markup of what the item shows. */
  template(_attributes: Partial<Attributes>): string {
    return "";
  }

  generateHtml(): string {
    const opening = html`<li id="${this.elId}" data-cid="${this.cid}" class="${this.className} dropListItem">`;
    return `${opening}${this.template(this.attributes)}</li>`;
  }
}
