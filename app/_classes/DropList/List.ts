import { Collection } from "app/_helpers/DataLayerOverride";
import { phoneShell } from "app/_helpers/phoneShell";
import { tween } from "app/_helpers/tween";
import type { Flag } from "app/types/flags";
import jQuery from "jquery";
import { Drag } from "./Drag";
import type { ListItem } from "./ListItem";
import { hideText, layTexts, showText } from "./texts";
import "app/_css/client-main/drop-list.css";

interface ListSettings {
  /** 1: items can be dragged to another place. */
  draggable: Flag;
  /** Height of the zones at both edges of the scrolling box, in pixels. A dragged item in them makes the box scroll. */
  scrollZoneHeight: number;
}

export interface ListOptions {
  /** Selector of the container. It may be drawn anew; `redraw` fills the present one. */
  el: string;
  /** Selector of the scrolling box around the list, if that is no pane. */
  scrollWindow?: string;
  settings?: Partial<ListSettings>;
}

/** Scrolling goes on by so many pixels, every so many milliseconds. */
const scrollStep = 100;
const scrollEvery = 100;

type Gesture = Pick<HammerInput, "center" | "deltaX" | "deltaY" | "pointerType">;

/**
 * A collection whose items draw themselves into a container and can be dragged to another place. It only changes the
 * page: "sort" tells which item was moved, and listeners read its new neighbours from the page. "displace" is told for
 * each neighbour that the item passes, with 1 when the item is now behind that neighbour.
 */
// biome-ignore lint/suspicious/noExplicitAny: as the framework's own collections
export class List<Item extends ListItem = any> extends Collection<Item> {
  el: string;
  readonly settings: ListSettings;
  private readonly scrollWindow: string | undefined;
  private dragged?: { item: Item; drag: Drag; deltaX: number; deltaY: number; direction: number } | undefined;
  private scrollSpeed = 0;
  private scrollTimer?: ReturnType<typeof setInterval>;

  constructor(records: object[] = [], { el, scrollWindow, settings }: ListOptions) {
    super();
    this.el = el;
    this.scrollWindow = scrollWindow;
    this.settings = { draggable: 1, scrollZoneHeight: 100, ...settings };
    this.add(records as never);
  }

  get $el(): JQuery {
    return jQuery(this.el);
  }

  /** Whether an item is being dragged, or is moving to its new place. */
  isMoving = (item: ListItem): boolean => this.dragged?.item === item;

  // Drawing

  redraw(): this {
    // A dragged item has to be dropped into the list that it was taken from, so the drawing waits.
    if (this.dragged) return this.once("dropped", this.redraw, this);
    this.$el.html(this.map((item) => item.generateHtml()).join(""));
    this.delegateEvents();
    this.layTexts(this.$el);
    this.trigger("redraw");
    return this;
  }

  /** Items are dragged by their texts too: each field is hidden behind its text until the text is tapped. */
  layTexts($element: JQuery): void {
    if (this.settings.draggable) layTexts($element);
  }

  /** Ends all listening to the items in the page. */
  undelegateEvents(): void {
    this.$el.off(".dropList");
  }

  private delegateEvents(): void {
    this.undelegateEvents();
    const { $el } = this;
    for (const key of Object.keys(this.model.prototype.handlers())) {
      const [name = "", ...selector] = key.split(" ");
      $el.on(`${name}.dropList`, `.dropListItem ${selector.join(" ")}`, (event: JQuery.TriggeredEvent) => {
        const item = this.itemAround(event.currentTarget);
        item?.handlers()[key]?.call(item, event);
      });
    }
    $el.on("tap.dropList focusin.dropList", ".dropListEditTap", showText);
    $el.on("focusout.dropList", ".dropListItem textarea, .dropListItem input", hideText);
    if (!this.settings.draggable || phoneShell.isPresent()) return;
    $el.on("panstart.dropList press.dropList", (event, gesture: Gesture) => this.doSort(event, gesture));
    // The browser decides when a finger comes down: only with a listener that is not passive can a drag keep the page
    // from scrolling.
    $el.get(0)?.addEventListener("touchmove", this.holdPage, { passive: false });
  }

  private itemAround(element: Element | null): Item | undefined {
    const { cid } = element?.closest<HTMLElement>(".dropListItem")?.dataset ?? {};
    return cid ? this.get(cid) : undefined;
  }

  /**
   * Gives the list's place in the page up to something else. Later changes of the list are shown when it is drawn
   * elsewhere.
   */
  leavePlace(): void {
    this.undelegateEvents();
    this.el = "";
  }

  /** Removes all items and ends their listening. */
  flushList(): void {
    this.undelegateEvents();
    for (const item of this.models) item.stopListening();
    this.reset();
  }

  cleanup(): void {
    this.flushList();
    this.stopListening();
  }

  // Dragging

  /** A finger has to rest on the item first, else it scrolls the page. */
  private doSort(event: JQuery.TriggeredEvent, { center, deltaX, deltaY, pointerType }: Gesture): void {
    const isTouch = pointerType === "touch";
    if (isTouch !== (event.type === "press") || this.dragged || jQuery(event.target).is("textarea, input")) return;
    // The gesture is told late: by now the pointer may be over the next item.
    const item = this.itemAround(document.elementFromPoint(center.x - deltaX, center.y - deltaY));
    if (!item || !this.lift(item)) return;
    event.stopPropagation();
    this.scrollTimer = setInterval(() => this.scroll(), scrollEvery);
    jQuery(document)
      .on("pan.dropListDrag", (_event, gesture: Gesture) => this.pan(gesture))
      .on("panend.dropListDrag pancancel.dropListDrag pressup.dropListDrag", () => void this.endDrag());
  }

  private lift(item: Item): Drag | undefined {
    const [element] = item.$el;
    if (!element || this.dragged || element.classList.contains("dragLock")) return undefined;
    const drag = new Drag(element);
    element.addEventListener("touchmove", this.holdPage, { passive: false });
    this.dragged = { item, drag, deltaX: 0, deltaY: 0, direction: 0 };
    this.trigger("sorting", item);
    return drag;
  }

  private holdPage = (event: TouchEvent): void => {
    if (this.dragged) event.preventDefault();
  };

  private pan({ deltaX, deltaY }: Pick<Gesture, "deltaX" | "deltaY">): void {
    const { dragged } = this;
    if (!dragged) return;
    const direction = Math.sign(deltaY - dragged.deltaY) || dragged.direction;
    Object.assign(dragged, { deltaX, deltaY, direction });
    dragged.drag.moveBy(deltaX, deltaY);
    this.makeRoom();
    this.scrollSpeed = this.speedAt(dragged.drag.element.getBoundingClientRect().top, direction);
  }

  private makeRoom(): void {
    if (!this.dragged) return;
    const { item, drag, direction } = this.dragged;
    for (let neighbour = drag.pass(direction); neighbour; neighbour = drag.pass(direction)) {
      this.trigger("displace", item, neighbour, direction > 0 ? 1 : 0);
    }
  }

  private get scroller(): HTMLElement | undefined {
    return (this.scrollWindow ? jQuery(this.scrollWindow) : this.$el.closest(".scrollablePadB")).get(0);
  }

  /** The speed of scrolling, from 0 at the inner side of the zone to 1, or -1, at the edge. */
  private speedAt(top: number, direction: number): number {
    const { scrollZoneHeight } = this.settings;
    const { top: upper, bottom: lower } = this.scroller?.getBoundingClientRect() ?? {
      top: -Infinity,
      bottom: Infinity,
    };
    const left = direction < 0 ? top - upper : lower - top;
    return left < scrollZoneHeight ? direction * Math.min(1, 1 - left / scrollZoneHeight) : 0;
  }

  private scroll(): void {
    const { scroller: page, dragged } = this;
    // The pointer may rest while the list moves under it.
    this.makeRoom();
    // At the end of the list there is no further place to scroll to.
    if (!page || !this.scrollSpeed || !dragged?.drag.neighbour(dragged.direction)) return;
    const scrollTop = page.scrollTop + scrollStep * this.scrollSpeed;
    tween(page, scrollEvery / 1000, { scrollTop }, { ease: "linear" });
  }

  private async endDrag(): Promise<void> {
    if (!this.dragged) return;
    const { item, drag } = this.dragged;
    jQuery(document).off(".dropListDrag");
    clearInterval(this.scrollTimer);
    this.scrollSpeed = 0;
    await drag.drop();
    drag.element.removeEventListener("touchmove", this.holdPage);
    this.dragged = undefined;
    this.trigger("sort", item);
    this.trigger("dropped");
  }

  /** Moves an item as if somebody had dragged it there. */
  moveTo(item: Item, before?: Element, after?: Element): void {
    const drag = this.lift(item);
    if (!drag) return;
    if (before) drag.placeBefore(before);
    else if (after) drag.placeAfter(after);
    this.trigger("displace", item, before ?? after, before ? 0 : 1);
    void this.endDrag();
  }
}
