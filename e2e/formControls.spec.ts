/*
 * Drives the `controls` workbench page and checks its form controls from outside, through roles,
 * labels and computed styles. Each test opens the page anew with `workbench`, so values and
 * counters start fresh. What has to be there while the page loads, such as the theme colour or the
 * fake clock, is set up ahead of that call.
 */
import type { Locator } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";
import { chooseFile, picture } from "./transfer.ts";

const colours = (control: Locator) =>
  control.evaluate((element) => {
    // Computed colours come back as rgb() strings, whatever notation the style sheet uses, so the
    // expected values are written that way: #FFE600 is rgb(255, 230, 0).
    const { backgroundColor, color } = getComputedStyle(element);
    return { backgroundColor, color };
  });

test("controls take the organisation's colour, and text that reads on it", async ({ page, workbench, service }) => {
  await service.settings({ theme_color_a: "#FFE600" });
  await workbench("controls");
  const onYellow = { backgroundColor: "rgb(255, 230, 0)", color: "rgb(51, 51, 51)" };
  for (const name of ["Submit", "Private", "Send"]) {
    expect(await colours(page.getByRole("button", { name, exact: true }))).toEqual(onYellow);
  }
  await page.getByText("Urgent").click();
  await expect(page.getByRole("switch", { name: "Urgent" })).toBeChecked();
  await expect(page.getByRole("switch")).toHaveCSS("background-color", onYellow.backgroundColor);
  const white = "rgb(255, 255, 255)";
  expect(await colours(page.getByRole("button", { name: "Delete" }))).toEqual({
    backgroundColor: "rgb(255, 69, 0)",
    color: white,
  });
  await expectAccessible(page);
});

test("a form's fields belong to the member, its choices to the screen", async ({ page, workbench }) => {
  await workbench("controls");
  const state = page.getByText("Submitted");
  const change = page.getByRole("button", { name: "Change the value" });

  await change.click();
  await expect(page.getByLabel("Title")).toHaveValue("Quarterly report");
  await page.getByLabel("Title").fill("Mine");
  await expect(page.getByLabel("Title")).toHaveValue("Mine");

  await page.getByLabel("Priority").selectOption("high");
  await expect(page.getByLabel("Priority")).toHaveValue("high");
  await page.getByLabel("Held by its caller").selectOption("high");
  // The choice falls back to low, because the caller holds the value and does not take the new one
  // over.
  await expect(page.getByLabel("Held by its caller")).toHaveValue("low");

  await expect(state).toHaveText("Submitted 0 times with no file");
  await page.getByRole("button", { name: "Submit" }).click();
  await expect(state).toHaveText("Submitted 1 times with no file");
  await chooseFile(page.getByLabel("Choose image"), picture("icon.png"));
  // The event goes straight to the element, without a pointer. Neither picking the file nor this
  // click may submit the form: the count stays at 1.
  await page.getByText("Choose image").dispatchEvent("click");
  await expect(state).toHaveText("Submitted 1 times with icon.png");
});

test("boxes and toggles answer once, to the mouse and to the keyboard", async ({ page, workbench }) => {
  await workbench("controls");
  const archive = page.getByRole("checkbox", { name: "Archive old posts" });
  const around = page.getByText("Panel pressed");
  await page.getByText("Archive old posts").click();
  await expect(archive).not.toBeChecked();
  const row = await page.locator("label").filter({ has: archive }).boundingBox();
  // This presses the label 5 px inside its top right corner, so the whole row has to answer, not
  // just its text.
  await page.mouse.click((row?.x ?? 0) + (row?.width ?? 0) - 5, (row?.y ?? 0) + 5);
  await expect(archive).toBeChecked();
  await archive.press("Space");
  await expect(archive).not.toBeChecked();
  // The box was changed three times, yet none of the presses may reach the panel around it.
  await expect(around).toHaveText("Panel pressed 0 times");

  await page.getByRole("group", { name: "Days" }).getByText("Wed").click();
  await expect(page.getByRole("checkbox", { name: "Wed" })).toBeChecked();
  await page.getByRole("button", { name: "Public" }).click();
  await expect(page.getByRole("button", { name: "Public" })).toHaveAttribute("aria-pressed", "true");
  await expect(page.getByRole("button", { name: "Private" })).toHaveAttribute("aria-pressed", "false");
});

test("a hidden password can be copied, and shown", async ({ page, context, workbench }) => {
  await context.grantPermissions(["clipboard-read"]);
  // The clock is replaced before the page loads, so that the page's timers run on it.
  await page.clock.install();
  await workbench("controls");
  const field = page.locator("#workbench").getByLabel("Password", { exact: true });
  const copy = page.getByRole("button", { name: "Copy" }).nth(1);
  const confirmation = page.getByText("copied to clipboard");

  await expect(field).toHaveAttribute("type", "password");
  await page.clock.pauseAt(Date.now() + 60_000);
  await copy.click();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe("s3cret, w0rd");
  // The second copy comes 1500 ms after the first. At 1500 + 1900 = 3400 ms the message is still
  // there, and 200 ms later it is gone, so its time of about two seconds starts again with the
  // second copy.
  await page.clock.runFor(1500);
  await copy.click();
  await page.clock.runFor(1900);
  await expect(confirmation).toBeVisible();
  await page.clock.runFor(200);
  await expect(confirmation).toHaveCount(0);

  await page.getByTitle("show password").click();
  await expect(field).toHaveAttribute("type", "text");
  await page.getByTitle("hide password").click();
  await expect(field).toHaveAttribute("type", "password");
});

test("component screens change their layout at 640 px", async ({ page, workbench }) => {
  await workbench("controls");
  // The last round checks the way back from mobile to desktop.
  for (const [width, layout] of [
    [641, "desktop"],
    [640, "mobile"],
    [641, "desktop"],
  ] as const) {
    await page.setViewportSize({ width, height: 800 });
    await expect(page.getByText(layout, { exact: true })).toBeVisible();
  }
});
