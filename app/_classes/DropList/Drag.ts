import { tween } from "app/_helpers/tween";

/** Pixels that an item has to be past its place before the next one makes room. */
const slack = 20;

const isItem = (element: Element | null): element is HTMLElement => element?.matches(".dropListItem") ?? false;

/**
 * An item that is being dragged. It follows the pointer above everything else, and a gap shows where it would be
 * dropped.
 */
export class Drag {
  readonly element: HTMLElement;
  private readonly gap = document.createElement("li");
  private readonly start: DOMRect;
  /** The button by which a member moves the item with the keyboard. It gets the focus again after the move. */
  private readonly focused: HTMLElement | null;

  constructor(element: HTMLElement) {
    this.element = element;
    this.focused = element.querySelector("button:focus");
    // A touch does not take the focus from a field, and the page would scroll back to that field.
    if (!this.focused) (document.activeElement as HTMLElement | null)?.blur();
    this.start = element.getBoundingClientRect();
    const { left, top, width, height } = this.start;
    this.gap.id = "listItemPlaceholder";
    this.gap.style.height = `${height}px`;
    element.after(this.gap);
    element.classList.add("listItemDragging");
    Object.assign(element.style, { left: `${left}px`, top: `${top}px`, width: `${width}px` });
    // Moved to the body, out of all boxes that scroll or cut off their content.
    document.body.append(element);
    getSelection()?.removeAllRanges();
  }

  moveBy(deltaX: number, deltaY: number): void {
    this.element.style.left = `${this.start.left + deltaX}px`;
    this.element.style.top = `${this.start.top + deltaY}px`;
  }

  /** The next item above (-1) or below (1). */
  neighbour(direction: number): Element | undefined {
    const { previousElementSibling, nextElementSibling } = this.gap;
    const neighbour = direction < 0 ? previousElementSibling : nextElementSibling;
    return isItem(neighbour) ? neighbour : undefined;
  }

  /** Passes a neighbour if the item was dragged far enough, and returns it. */
  pass(direction: number): Element | undefined {
    const { top } = this.element.getBoundingClientRect();
    const place = this.gap.getBoundingClientRect();
    const isPast = direction < 0 ? top < place.top - slack : top > place.bottom + slack;
    const neighbour = this.neighbour(direction);
    if (!isPast || !neighbour) return undefined;
    if (direction < 0) this.placeBefore(neighbour);
    else this.placeAfter(neighbour);
    return neighbour;
  }

  placeBefore(neighbour: Element): void {
    neighbour.before(this.gap);
  }

  placeAfter(neighbour: Element): void {
    neighbour.after(this.gap);
  }

  /** Lets the item glide into the gap. */
  async drop(): Promise<void> {
    const { element, gap } = this;
    const { left, top } = gap.getBoundingClientRect();
    element.style.rotate = "0deg";
    await tween(element, 0.1, { left: `${left}px`, top: `${top}px` });
    element.classList.remove("listItemDragging");
    element.removeAttribute("style");
    // The list may have been removed meanwhile; then the item must not stay in the body.
    element.remove();
    gap.replaceWith(element);
    this.focused?.focus({ preventScroll: true });
    getSelection()?.removeAllRanges();
  }
}
