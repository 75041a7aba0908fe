import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";

const bench = (page: Page, name = "One") => page.getByRole("region", { name, exact: true });
const typedInto = (page: Page) => bench(page).locator(".ts-wrapper.multi input[type=text]");
const calendar = (page: Page) => page.locator(".vc:not([data-vc-calendar-hidden])");
const offers = (page: Page) => page.locator(".ts-dropdown .option").filter({ visible: true });
const value = (page: Page, field: string) =>
  bench(page)
    .locator(`[name="${field}"]`)
    .evaluate((element: HTMLInputElement) => element.value);

test("a select box looks members up, takes addresses, and keeps their ids", async ({
  page,
  service,
  signIn,
  workbench,
}) => {
  await signIn("peter");
  await workbench("adapters");
  await expect(bench(page).locator(".ts-wrapper.multi .item")).toHaveText(["Peter, Plain×"]);
  await typedInto(page).fill("ann");
  await expect(offers(page)).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("Enter");
  await expect.poll(() => value(page, "people")).toBe("5,14");
  await expect(bench(page).getByRole("status")).toHaveText("5,14");

  await typedInto(page).fill("nobody here");
  await page.keyboard.press(";");
  await expect(page.getByText("No results")).toBeVisible();
  await typedInto(page).fill("x@y.zz");
  await page.keyboard.press(";");
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz");
  await typedInto(page).evaluate((input) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData("text/plain", "a@b.cc, d@e.ff\nnobody");
    input.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  });
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz,a@b.cc,d@e.ff");
  await page.keyboard.press("Backspace");
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz,a@b.cc");

  await typedInto(page).fill("ann");
  await expect(offers(page).first()).toBeVisible();
  const asked = await service.asked("/search");
  expect(asked.filter((address) => address.includes("q=ann"))).toHaveLength(1);
  await page.keyboard.press("Escape");
  await expect(offers(page)).toHaveCount(0);
  await expectAccessible(page);
});

test("all of them go without a trace, and can be made again", async ({ page, signIn, workbench }) => {
  await signIn("peter");
  await workbench("adapters");
  const text = bench(page).getByRole("textbox", { name: "Text" });
  await expect(text).toHaveText("Stored textx");
  const stored = await value(page, "text");
  expect(stored).toContain('<p class="intro" style="color: darkred">');
  for (let turn = 0; turn < 2; turn++) {
    await bench(page).locator("[name=day]").focus();
    // By key: the open calendar lies over the button.
    await bench(page).getByRole("button", { name: "Remove", exact: true }).press("Enter");
    await expect(calendar(page)).toHaveCount(0);
    await expect(bench(page).locator(".ts-wrapper, .jodit-container")).toHaveCount(0);
    expect([await value(page, "people"), await value(page, "text")]).toEqual(["5", stored]);
    await bench(page).getByRole("button", { name: "Make again" }).click();
    await expect(text).toHaveText("Stored textx");
  }
  // Its twin has not noticed.
  await expect(bench(page, "Two").locator(".jodit-container")).toHaveCount(1);
});

test("a day is picked by keyboard, and typed text counts", async ({ page, signIn, workbench }) => {
  await signIn("peter");
  await workbench("adapters");
  const day = bench(page).locator("[name=day]");
  await expect(async () => {
    await day.blur();
    await day.focus();
    await expect(calendar(page)).toBeVisible({ timeout: 500 });
  }).toPass();
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowRight");
  await page.keyboard.press("Enter");
  await expect(day).toHaveValue("2026/03/05");
  await expect(calendar(page)).toHaveCount(0);

  const from = page.getByLabel("From");
  await from.fill("03/09/2026");
  await from.blur();
  await expect(page.getByRole("region", { name: "Components" }).getByRole("status")).toHaveText("03/09/2026");
});

test("what is typed reaches the text area at once, and pasted markup runs nothing", async ({
  page,
  signIn,
  workbench,
}) => {
  await signIn("peter");
  await workbench("adapters");
  const text = bench(page).getByRole("textbox", { name: "Text" });
  await text.click();
  await page.keyboard.press("Control+a");
  await page.keyboard.type("Hello");
  await expect.poll(() => value(page, "text")).toMatch(/Hello/);
  await expect(bench(page).getByRole("status")).toContainText("Hello");
  await text.evaluate((editor) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData("text/html", '<b>bold</b><img src="x" onerror="window.hacked = 1">');
    editor.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  });
  await expect.poll(() => value(page, "text")).toMatch(/<(b|strong)>bold/);
  expect(await value(page, "text")).not.toContain("onerror");
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
});

test("fields, pickers and buttons beside each other are equally high", async ({ page, workbench }) => {
  await workbench("adapters");
  const row = page.getByRole("region", { name: "Components" });
  const boxes = [row.getByPlaceholder("Words"), row.getByRole("combobox"), row.getByRole("button", { name: "Search" })];
  const heights = await Promise.all(boxes.map(async (box) => (await box.boundingBox())?.height));
  expect(new Set(heights)).toEqual(new Set([36]));
});
