import type { Page } from "@playwright/test";

/** The text of the toast, in which the client tells of successes and failures. */
export const toast = (page: Page) => page.locator("#errorMsgTxt");

/** Presses a button of the question that a classic screen asks before it acts. */
export const answerQuestion = (page: Page, button: string) =>
  page.locator("#confirmMsg").getByRole("button", { name: button }).click();
