import jQuery from "jquery";
import { type BoxPlace, type Hole, placeBeside } from "./placeBeside";

type PartName = "top" | "left" | "right" | "bottom" | "box";

/** Dark panels around one element of the page, which stays uncovered, and a box with a text about it. */
export class Spotlight {
  private readonly parts: Record<PartName, JQuery>;

  constructor(parts: Record<PartName, JQuery>) {
    this.parts = parts;
  }

  get panels(): JQuery {
    const { top, left, right, bottom } = this.parts;
    return top.add(left).add(right).add(bottom);
  }

  /** Puts the panels around the first of the elements. */
  frame(target: JQuery): Hole {
    const { top, left, right, bottom } = this.parts;
    const { left: x = 0, top: y = 0 } = target.offset() ?? {};
    const [h, w] = [target.outerHeight() ?? 0, target.outerWidth() ?? 0];
    top.css("height", y);
    left.css({ height: h, top: y, width: x });
    right.css({ height: h, top: y, left: x + w });
    bottom.css("top", y + h);
    return { x, y, h, w };
  }

  /** Also uncovers so many pixels below the element. */
  extend(pixels: number): void {
    const { left, right, bottom } = this.parts;
    left.add(right).css("height", (left.outerHeight() ?? 0) + pixels);
    bottom.css("top", Number.parseFloat(bottom.css("top")) + pixels);
  }

  /** The place of the box beside the hole, for its present content. */
  boxBeside(hole: Hole): BoxPlace {
    const { box } = this.parts;
    box
      .removeClass("tutMobTop tutMobBottom tutDeskLeft tutDeskRight")
      .css({ top: "", left: "", maxWidth: "", maxHeight: "" });
    const size = { width: box.outerWidth() ?? 0, height: box.outerHeight() ?? 0 };
    const view = { width: jQuery(window).width() ?? 0, height: jQuery(window).height() ?? 0 };
    return placeBeside(hole, size, view);
  }

  showBox({ side = "", ...place }: Partial<BoxPlace>, milliseconds: number): void {
    this.parts.box.addClass(side).css(place).stop(true, true).fadeIn(milliseconds);
  }

  /** Covers the whole page. */
  darken(milliseconds: number, done = () => {}): void {
    const { top, left, right, bottom } = this.parts;
    left.add(right).add(bottom).hide();
    top.css("height", "100%").stop(true, true).fadeIn(milliseconds, done);
  }
}
