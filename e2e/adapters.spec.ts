/*
 * Tries out the select boxes, calendars and text editors on a workbench page, where they stand in
 * for plain form fields. The tests work the visible control and then read the field beneath it by
 * its name, because the two must agree. The region's status text shows what a control last
 * reported as a change, which tells a real change from mere loading or focusing. A new sign-in and
 * workbench before each test bring back the starting values, such as member 5 in the select box.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";
import { offers } from "./selectBoxes.ts";
import { paste } from "./transfer.ts";

/**
 * Names match by part unless `exact` is set, and the page has a second form, "Two", with fields of
 * its own.
 */
const bench = (page: Page, name = "One") => page.getByRole("region", { name, exact: true });
const typedInto = (page: Page) => bench(page).getByRole("combobox", { name: "People" });
/**
 * A calendar counts only while it is open, so a count of 0 also allows for one that is hidden but
 * still in the document. The search covers the whole page, not just the region.
 */
const calendar = (page: Page) => page.locator(".vc:not([data-vc-calendar-hidden])");
/**
 * Reads the form field itself, which works even while a control hides it.
 */
const value = (page: Page, field: string) =>
  bench(page)
    .locator(`[name="${field}"]`)
    .evaluate((element: HTMLInputElement) => element.value);

test.beforeEach(async ({ signIn, workbench }) => {
  await signIn("peter");
  await workbench("adapters");
});

test("a select box looks members up, takes addresses, and keeps their ids", async ({ page, service }) => {
  await expect(bench(page).locator(".ts-wrapper.multi .item").first()).toHaveText("Peter, Plain×");
  await typedInto(page).fill("ann");
  await expect(offers(page)).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  // The first offer is marked from the start, so one step down leads to the second, whose id 14 is
  // added behind the 5.
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("Enter");
  await expect.poll(() => value(page, "people")).toBe("5,14");
  await expect(bench(page).getByRole("status")).toHaveText("5,14");

  await typedInto(page).fill("nobody here");
  // A semicolon ends an entry, but a text that is no address does not become one. The address
  // typed next is taken as it stands, in the place of an id.
  await page.keyboard.press(";");
  await expect(page.getByText("No results")).toBeVisible();
  await typedInto(page).fill("x@y.zz");
  await page.keyboard.press(";");
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz");
  // The last text may not be complete yet, and stays in the field.
  await paste(typedInto(page), { "text/plain": "a@b.cc, d@e.ff\nsomebody" });
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz,a@b.cc,d@e.ff");
  await expect(typedInto(page)).toHaveValue("somebody");
  await typedInto(page).fill("");
  await page.keyboard.press("Backspace");
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz,a@b.cc");
  // Phones do not tell which key was pressed: the comma is found in the text.
  await typedInto(page).fill("p@q.rr,");
  await expect.poll(() => value(page, "people")).toBe("5,14,x@y.zz,a@b.cc,p@q.rr");

  await typedInto(page).fill("ann");
  await expect(offers(page).first()).toBeVisible();
  const asked = await service.asked("/search");
  // The same word was searched at the start of the test. One logged request means that the offers
  // now came from the earlier answer.
  expect(asked.filter((address) => address.includes("q=ann"))).toHaveLength(1);
  await page.keyboard.press("Escape");
  await expect(offers(page)).toHaveCount(0);
  await expectAccessible(page);
});

test("a member who was taken out of a select box is offered again only when found", async ({ page, service }) => {
  const input = typedInto(page);
  await input.focus();
  await page.keyboard.press("Backspace");
  // Enter directly after the removal must not bring back the member who was just taken out, so the
  // value stays empty.
  await page.keyboard.press("Enter");
  await expect.poll(() => value(page, "people")).toBe("");
  // The rule holds the answer back under the name "hits" until it is released, which keeps the
  // state of waiting open for the checks. It has to be in place before the text is typed.
  await service.rule({ path: "/search*", query: "q=lee", hold: "hits" });
  // Filled in one go: typed key by key, the results for "le" would be offered already.
  await input.fill("lee");
  await expect(page.locator(".no-results", { hasText: "Loading..." })).toBeVisible();
  // While the search runs, the member taken out above must not appear as an offer either.
  await expect(offers(page)).toHaveCount(0);
  await service.release("hits");
  await expect(offers(page)).toHaveText(["Ann Lee"]);
  await page.keyboard.press("Enter");
  await expect.poll(() => value(page, "people")).toBe("12");

  // Enter that comes before the answer chooses the same member.
  await page.keyboard.press("Backspace");
  await service.rule({ path: "/search*", query: "q=plain", hold: "hits" });
  await input.pressSequentially("plain");
  await page.keyboard.press("Enter");
  await service.release("hits");
  await expect.poll(() => value(page, "people")).toBe("5");

  // Also who has gone on to the next field by then.
  await page.keyboard.press("Backspace");
  await service.rule({ path: "/search*", query: "q=cole", hold: "hits" });
  await input.pressSequentially("cole");
  await page.keyboard.press("Enter");
  await page.keyboard.press("Tab");
  await expect(input).not.toBeFocused();
  await service.release("hits");
  await expect.poll(() => value(page, "people")).toBe("22");
  // Checked again after the late choice, which must not pull the keyboard back to a field that the
  // member has left.
  await expect(input).not.toBeFocused();
  // The keys that follow go to whatever has the focus, so it has to return here first.
  await input.focus();

  await page.keyboard.press("Backspace");
  await page.keyboard.press("Enter");
  // This member has been taken out twice by now, and must still be offered as soon as a search
  // finds him.
  await input.pressSequentially("plain");
  await expect(offers(page)).toHaveText(["Peter Plain"]);
  await page.keyboard.press("Enter");
  await expect.poll(() => value(page, "people")).toBe("5");
});

test("a text that was given up before its answer finds the same when it is typed again", async ({ page, service }) => {
  const input = typedInto(page);
  await input.focus();
  await page.keyboard.press("Backspace");
  // Counts all searches logged so far; the test compares with the count from before, so requests
  // of the setup do not matter.
  const asked = async () => (await service.log("/search")).length;
  const before = await asked();
  // Each answer is held under its own text, so that one can be let go while the others stay open.
  for (const text of ["plain", "other", "others"]) {
    await service.rule({ path: "/search*", query: `q=${text}`, hold: text });
  }
  await input.fill("plain");
  // Waits until the request has really gone out. If the text changed sooner, "plain" might not be
  // asked for at all, and there would be no late answer to test.
  await expect.poll(asked).toBe(before + 1);
  await input.fill("other");
  await expect.poll(asked).toBe(before + 2);
  // Listening starts before the release, or the answer could slip by unnoticed.
  const answer = page.waitForResponse(/q=plain/);
  await service.release("plain");
  await answer;
  await input.fill("others");
  await expect.poll(asked).toBe(before + 3);
  // The answer for "plain" arrived while "other" stood in the field, and those for "other" and
  // "others" are still held. So the offer can only belong to "plain". Whether it comes from the
  // first answer or from a new request is left open, as nothing is counted here.
  await input.fill("plain");
  await expect(offers(page)).toHaveText(["Peter Plain"]);
});

test("select boxes, calendars and editors go without a trace, and can be made again", async ({ page }) => {
  const text = bench(page).getByRole("textbox", { name: "Text" });
  await expect(text).toHaveText("Stored textx");
  const stored = await value(page, "text");
  expect(stored).toContain('<p class="intro" style="color: darkred">');
  // The second turn removes controls that were made again, so anything left over from the first
  // would show up in the counts.
  for (let turn = 0; turn < 2; turn++) {
    // The focus opens the calendar, so the removal has to cope with one that is open.
    await bench(page).locator("[name=day]").focus();
    // Pressed by key, because the open calendar covers the button.
    await bench(page).getByRole("button", { name: "Remove", exact: true }).press("Enter");
    await expect(calendar(page)).toHaveCount(0);
    await expect(bench(page).locator(".ts-wrapper, .jodit-container")).toHaveCount(0);
    // The fields must hold the same as before: the id, and the markup with its class and style,
    // although an editor stood over it.
    expect([await value(page, "people"), await value(page, "text")]).toEqual(["5", stored]);
    // The plain list gets back both its chosen days and all its options, in their order.
    await expect(bench(page).locator("[name=days]")).toHaveValues(["1", "3"]);
    await expect(bench(page).locator("[name=days] option")).toHaveText(["Monday", "Tuesday", "Wednesday"]);
    await bench(page).getByRole("button", { name: "Make again" }).click();
    await expect(text).toHaveText("Stored textx");
  }
  // The second form on the page is left as it was.
  await expect(bench(page, "Two").locator(".jodit-container")).toHaveCount(1);
});

test("a text stays as it came until somebody changes it, whatever it is", async ({ page }) => {
  const text = bench(page).getByRole("textbox", { name: "Text" });
  const said = bench(page).getByRole("status");
  await expect(bench(page).locator(".jodit-container")).toBeVisible();
  const stored = await value(page, "text");
  await text.click();
  // Entering and leaving the editor is no change, so the stored markup must come back to the
  // letter, not tidied by the editor.
  await page.keyboard.press("Tab");
  expect(await value(page, "text")).toBe(stored);

  await bench(page).getByRole("button", { name: "Load code" }).click();
  await expect(bench(page).locator("textarea:visible")).toHaveValue(
    "<htmlcode><style>p { color: red }</style><p>Code</p>",
  );
  await bench(page).getByRole("button", { name: "Load text" }).click();
  await text.click();
  // Undo directly after loading has nothing to take back: it must neither return to the previous
  // text nor report a change. The line break is still a plain one at this point.
  await page.keyboard.press("Control+z");
  expect(await value(page, "text")).toBe("Another\ntext");
  await expect(said).toHaveText("nothing");
  await page.keyboard.press("Control+End");
  await page.keyboard.type("!");
  // The first real change turns the text into markup: "Another\ntext" with "!" at its end becomes
  // one paragraph with a `br` where the line broke.
  await expect(said).toHaveText("<p>Another<br>text!</p>");
});

test("in a dialog Escape closes an open calendar or pop-up alone", async ({ page }) => {
  await page.getByRole("button", { name: "Open a dialog" }).click();
  const dialog = page.getByRole("dialog", { name: "Dialog" });
  await expect(dialog.locator(".jodit-container")).toBeVisible();
  const day = dialog.locator("[name=day]");
  await day.click();
  await expect(calendar(page)).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(calendar(page)).toHaveCount(0);
  await day.click();
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowRight");
  await page.keyboard.press("Enter");
  await expect(day).toHaveValue("2026/03/05");

  const link = dialog.getByRole("button", { name: "Insert link" });
  const address = page.locator(".jodit-popup [name=url]");
  // The click puts the cursor into the text, which gives the link a place to go.
  await dialog.getByRole("textbox", { name: "Text" }).click();
  await link.click();
  await address.click();
  await page.keyboard.press("Escape");
  await expect(address).toHaveCount(0);
  await link.click();
  await address.click();
  await page.keyboard.type("https://ab.test");
  await page.keyboard.press("Enter");
  await expect(dialog.getByRole("textbox", { name: "Text" }).locator('a[href="https://ab.test"]')).toBeVisible();
  // Stands for the whole test: neither the two Escapes nor the Enter that inserted the link may
  // have closed the dialog.
  await expect(dialog).toBeVisible();
});

test.describe("without an answer", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("a select box says so, and asks again", async ({ page, service }) => {
    await service.rule({ path: "/search.json", query: "q=ann", status: 500, json: { error: "Not now" } });
    await typedInto(page).fill("ann");
    await expect(page.getByText("Not now")).toBeVisible();
    // The text has to change before the same word can be searched anew. The offers then show that
    // the failure was not kept as the answer for "ann".
    await typedInto(page).fill("an");
    await typedInto(page).fill("ann");
    await expect(offers(page)).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  });
});

test("a day is picked by keyboard, and typed text counts", async ({ page }) => {
  const day = bench(page).locator("[name=day]");
  // The calendar opens on focus, but perhaps not yet at the first try. Each round leaves the field
  // first, since focusing a focused field causes no event, and the short timeout lets the next
  // round begin soon.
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
  // The field still has the keyboard.
  for (const key of ["ArrowDown", "Escape", "ArrowDown"]) {
    await page.keyboard.press(key);
    // The expected counts are 1, 0 and 1, so the calendar is open again for the steps below.
    await expect(calendar(page)).toHaveCount(key === "Escape" ? 0 : 1);
  }
  // In an open calendar this key moves into the days and does not skip a week: from 2026/03/05,
  // one step to the right gives 2026/03/06.
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowRight");
  await page.keyboard.press("Enter");
  await expect(day).toHaveValue("2026/03/06");

  const from = page.getByLabel("From", { exact: true });
  await from.click();
  await page.keyboard.type("03/09/2026");
  // No day is picked here; leaving the field is what hands over the typed text.
  await from.blur();
  await expect(page.getByRole("region", { name: "Components" }).getByRole("status")).toHaveText("03/09/2026");
});

test("what is typed reaches the text area at once, and pasted markup runs nothing", async ({ page }) => {
  const text = bench(page).getByRole("textbox", { name: "Text" });
  await text.click();
  await page.keyboard.press("Control+a");
  await page.keyboard.type("Hello");
  // The editor still has the focus, so the text must arrive without waiting for the member to
  // leave it.
  await expect.poll(() => value(page, "text")).toMatch(/Hello/);
  await expect(bench(page).getByRole("status")).toContainText("Hello");
  await paste(text, { "text/html": '<b>bold</b><img src="x" onerror="window.hacked = 1">' });
  await expect.poll(() => value(page, "text")).toMatch(/<(b|strong)>bold/);
  expect(await value(page, "text")).not.toContain("onerror");
  await paste(text, { "text/plain": "a <i>tag</i>" });
  // The check compares visible text, so it would fail if the tags had been taken for markup.
  await expect(text).toContainText("a <i>tag</i>");
  // Looked at last, when a picture that had got into the page would have had time to fail and run
  // its handler.
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
});

test("fields, pickers and buttons beside each other are equally high", async ({ page }) => {
  const row = page.getByRole("region", { name: "Components" });
  const boxes = [row.getByPlaceholder("Words"), row.getByRole("combobox"), row.getByRole("button", { name: "Search" })];
  const heights = await Promise.all(boxes.map(async (box) => (await box.boundingBox())?.height));
  // A set keeps each height once, so 36, 36 and 38 would give two members and fail. A box that is
  // not shown has no height and fails as well.
  expect(new Set(heights)).toEqual(new Set([36]));
});
