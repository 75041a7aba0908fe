interface Size {
  width: number;
  height: number;
}

/**
 * Fits a frame with content of a given size into the available width. Content that is too wide is scaled down, and
 * stays scaled: it would otherwise jump whenever it changes.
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
