/** Each level of answers is indented further than the one above, up to the fifth level, on phones up to the second. */
export const depthClass = (depth: number, isPhone: boolean) =>
  isPhone ? `mobiDepth${Math.min(depth, 1)}` : `depth${Math.min(depth + 1, 5)}`;
