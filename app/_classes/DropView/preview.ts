interface Size {
  width: number;
  height: number;
}

interface Part extends Size {
  x: number;
  y: number;
  drawn: Size;
}

/** The part from the middle of a picture that fills a box. A picture that is smaller than the box stays as it is. */
export function partFor(picture: Size, box: Size): Part {
  if (picture.width < box.width || picture.height < box.height) return { x: 0, y: 0, ...picture, drawn: picture };
  const scale = Math.min(picture.width / box.width, picture.height / box.height);
  const width = box.width * scale;
  const height = box.height * scale;
  return { x: (picture.width - width) / 2, y: (picture.height - height) / 2, width, height, drawn: box };
}

export async function loadPicture(source: Blob | string): Promise<HTMLImageElement> {
  const picture = new Image();
  const address = typeof source === "string" ? source : URL.createObjectURL(source);
  picture.src = address;
  try {
    await picture.decode();
    return picture;
  } finally {
    if (source instanceof Blob) URL.revokeObjectURL(address);
  }
}

/** Draws a preview with twice the pixels of its box, for fine screens. */
export function drawPreview(picture: HTMLImageElement, shown: Size): HTMLCanvasElement {
  const whole = { width: picture.naturalWidth, height: picture.naturalHeight };
  const part = partFor(whole, { width: shown.width * 2, height: shown.height * 2 });
  const canvas = Object.assign(document.createElement("canvas"), part.drawn);
  const { width, height } = canvas;
  canvas.getContext("2d")?.drawImage(picture, part.x, part.y, part.width, part.height, 0, 0, width, height);
  return canvas;
}
