let resolveFirst = () => {};

/**
 * Resolves when the page's first list is drawn, or when there is none to wait for. Code that the first list can do
 * without waits for it: `await firstScreen`.
 */
export const firstScreen = new Promise<void>((resolve) => {
  resolveFirst = resolve;
});

/** Resolves `firstScreen`. Called once, when the client has started. */
export const firstScreenIsDrawn = (): void => resolveFirst();
