let stands = () => {};

/**
 * Ready when the page's first list stands, or when there is none to wait for. What the first list can do without is fetched
 * then: `await firstScreen`.
 */
export const firstScreen = new Promise<void>((resolve) => {
  stands = resolve;
});

/** Called once, when the client has started. */
export const firstScreenStands = (): void => stands();
