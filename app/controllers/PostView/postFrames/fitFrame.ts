interface Size {
  width: number;
  height: number;
}

/**
 * How a frame shows content of a size in the width there is. What is too wide is scaled down, and stays so: the content
 * would otherwise jump whenever it changes.
 */
export function fitFrame({ width, height }: Size, available: number, scaled?: number) {
  const size = { width: `${width}px`, height: `${height}px` };
  if (width > available) {
    const scale = available / width;
    const frame = { ...size, transformOrigin: "top left", transform: `scale(${scale})` };
    return { frame, boxHeight: Math.round(height * scale), scale };
  }
  if (scaled) return { frame: { height: size.height }, boxHeight: Math.round(height * scaled), scale: scaled };
  return { frame: size, boxHeight: height };
}
