/** Answers move in step by step; from the fifth level on they stay there, on phones from the second. */
export const depthClass = (depth: number, isPhone: boolean) =>
  isPhone ? `mobiDepth${Math.min(depth, 1)}` : `depth${Math.min(depth + 1, 5)}`;
