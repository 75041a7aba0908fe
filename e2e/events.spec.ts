import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

test.use({ timezoneId: "America/New_York" });

const field = (page: Page, name: string) => page.locator(`#editFieldsBox .${name}`);
const shownTime = (page: Page) => page.locator("#postView .eventFieldView");

async function startEvent(page: Page): Promise<void> {
  await openApp(page, "/loops/31/posts");
  await page.locator("#headerNewPost").click();
  await expect(field(page, "startDate")).toBeVisible();
}

test("an event is written and reads in the reader's own time", async ({ page, signIn }) => {
  await signIn("peter");
  await page.clock.install({ time: new Date("2026-03-05T12:07:00-05:00") });
  await startEvent(page);
  await expect(field(page, "startDate")).toHaveValue("2026/03/05");
  await expect(field(page, "startTime")).toHaveValue("12:15 PM");
  await expect(field(page, "endDate")).toHaveValue("");
  await expect(field(page, "reminderSelect")).toHaveValue("120");
  await field(page, "startTime").click();
  await page.getByRole("option", { name: "6:00 PM" }).click();
  await field(page, "endDate").click();
  await page.locator(".vc [data-vc-date='2026-03-05'] button").click();
  await expect(field(page, "endTime")).toHaveValue("6:30 PM");
  await expectAccessible(page);
  await page.locator("#postEditTitle").fill("Night shift meets day shift");
  await page.locator("#postSave").click();
  await expect(shownTime(page)).toHaveText(/05 March, 2026 6:00 PM EST\s+TO\s+6:30 PM EST/);
});
