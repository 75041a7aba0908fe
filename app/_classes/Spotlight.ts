import jQuery from "jquery";

interface Size {
  width: number;
  height: number;
}

/** Where an element of the page is, and how big. */
export interface Hole {
  x: number;
  y: number;
  h: number;
  w: number;
}

export interface BoxPlace {
  side: "tutDeskLeft" | "tutDeskRight" | "";
  left: number | string;
  top: number | string;
  maxWidth: number | string;
  maxHeight: number | string;
}

/** Between the box and the edges of its side, where the side is narrow. */
const margin = 8;

/** The box stands on the wider side of the hole and begins at its height, or lower where it would not fit. */
export function placeBeside({ x, y, h, w }: Hole, box: Size, view: Size): BoxPlace {
  const [leftSide, rightSide] = [x, view.width - x - w];
  const below = view.height - y - h;
  const fits = box.height <= below || y < below;
  const height = fits ? { top: Math.max(margin, y), maxHeight: below } : { top: "30%", maxHeight: "70%" };
  if (leftSide > rightSide) {
    const maxWidth = leftSide - 2 * margin;
    const left = Math.max(margin, x - Math.min(box.width, maxWidth) - 100);
    return { side: "tutDeskLeft", left, maxWidth, ...height };
  }
  const gap = 30;
  return { side: "tutDeskRight", left: x + w + gap, maxWidth: rightSide - gap - margin, ...height };
}

type PartName = "top" | "left" | "right" | "bottom" | "box";

/** Dark panels around one element of the page, which stays uncovered, and a box with words about it. */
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

  /** Uncovers more below the element. */
  extend(pixels: number): void {
    const { left, right, bottom } = this.parts;
    left.add(right).css("height", (left.outerHeight() ?? 0) + pixels);
    bottom.css("top", Number.parseFloat(bottom.css("top")) + pixels);
  }

  /** Where the box belongs, with what it holds now. */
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

  /** Nothing of the page is left to see. */
  darken(milliseconds: number, done = () => {}): void {
    const { top, left, right, bottom } = this.parts;
    left.add(right).add(bottom).hide();
    top.css("height", "100%").stop(true, true).fadeIn(milliseconds, done);
  }
}
