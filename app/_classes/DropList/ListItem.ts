import type { Handlers } from "app/_classes/View";
import { Model } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";
import jQuery from "jquery";

/** What an item needs of the list that shows it. */
interface ItemList {
  readonly $el: JQuery;
  isMoving(item: unknown): boolean;
  layTexts($element: JQuery): void;
  moveTo(item: unknown, before?: Element, after?: Element): void;
  once(event: string, run: () => void, screen: unknown): void;
  remove(item: unknown): void;
}

/** An entry of a list, which draws itself. It names its methods in `handlers()`, as a screen does. */
// biome-ignore lint/suspicious/noExplicitAny: as the framework's own models without a record's type
export class ListItem<Attributes extends Record<string, any> = any> extends Model<Attributes> {
  static {
    ListItem.prototype.cidPrefix = "li";
  }

  /** The class "dragLock" keeps an item in its place. */
  get className(): string {
    return "";
  }

  get elId(): string {
    return `listItem${this.cid}`;
  }

  get $el(): JQuery {
    return jQuery(`#${this.elId}`);
  }

  private get list(): ItemList {
    return this.collection as unknown as ItemList;
  }

  handlers(): Handlers {
    return {};
  }

  /** Markup of what the item shows. */
  template(_attributes: Partial<Attributes>): string {
    return "";
  }

  generateHtml(): string {
    const opening = html`<li id="${this.elId}" data-cid="${this.cid}" class="${this.className} dropListItem">`;
    return `${opening}${this.template(this.attributes)}</li>`;
  }

  /** Draws the item anew in its place, or at the end of its list. A dragged item is drawn after the drop. */
  render(): void {
    const { $el, list } = this;
    if (list.isMoving(this)) {
      list.once("dropped", this.render, this);
      return;
    }
    if ($el.length > 0) $el.replaceWith(this.generateHtml());
    else list.$el.append(this.generateHtml());
    list.layTexts(this.$el);
  }

  remove(): void {
    const { $el, list } = this;
    list.remove(this);
    $el.fadeOut(150, () => $el.remove());
  }

  /** Moves the item one place up. */
  sortUp(): void {
    const [neighbour] = this.$el.prev(".dropListItem");
    if (neighbour) this.sortTo(neighbour);
  }

  /** Moves the item one place down. */
  sortDown(): void {
    const [neighbour] = this.$el.next(".dropListItem");
    if (neighbour) this.sortTo(undefined, neighbour);
  }

  /** Moves the item before one element of the list, or after another one. */
  sortTo(before?: Element, after?: Element): void {
    this.list.moveTo(this, before, after);
  }
}
