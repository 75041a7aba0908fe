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

/** The space between the box and the edges of a narrow side, in pixels. */
const margin = 8;

/**
 * Places the box on the wider side of the hole. It begins at the hole's height, or at a fixed height if it would not
 * fit there.
 */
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
