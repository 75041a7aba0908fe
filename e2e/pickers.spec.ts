/*
 * Drives the member pickers on the workbench page named "pickers", in a real browser against a
 * test service that logs requests and can hold or fail them. The hook signs in and opens that page
 * before each test. The tests then type into a picker's combobox and compare the offered options
 * with the look-ups the service logged, or with the list named "told", where the picker's owner
 * writes down what it hears.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";

const picker = (page: Page, name: "several" | "one") => page.getByRole("region", { name });
const told = (page: Page) => page.getByRole("list", { name: "told" }).getByRole("listitem");

test.beforeEach(async ({ signIn, workbench }) => {
  await signIn("peter");
  await workbench("pickers");
});

test("members are looked up when the typing pauses", async ({ page, service }) => {
  // Keeps just the look-ups with loop_id 0 and returns their decoded q values in order of arrival.
  // Typing "an" and then "n" gives "", "an", "ann"; a look-up per keystroke would add "a".
  const texts = async () => {
    const queries = (await service.log("/search.json")).map(
      ({ address }) => new URLSearchParams(address.split("?")[1]),
    );
    return queries.filter((query) => query.get("loop_id") === "0").map((query) => query.get("q"));
  };
  const input = picker(page, "several").getByRole("combobox");
  const options = page.getByRole("option");
  await input.click();
  await expect(options.first()).toHaveText("Sue Perry");
  await expectAccessible(page);
  await input.pressSequentially("an");
  await expect(options.first()).toHaveText("Alan Appleby");
  await input.pressSequentially("n");
  // Anna Berg must not be offered here.
  await expect(options).toHaveText(["Ann Lee", "Hannah Cole"]);
  expect(await texts()).toEqual(["", "an", "ann"]);

  await input.fill("R&D #1");
  await expect(page.getByText("No results")).toBeVisible();
  expect((await texts()).at(-1)).toBe("R&D #1");
});

test("a slow answer never takes the place of a later one", async ({ page, service }) => {
  // The ampersand ends the value, so the text q=pe& does not occur in a query for a longer word
  // such as "peter".
  await service.rule({ path: "/search.json", query: "q=pe&", hold: "slow" });
  const input = picker(page, "several").getByRole("combobox");
  await input.fill("pe");
  await expect.poll(async () => (await service.log("/search.json")).length).toBe(3);
  await input.fill("ann");
  await expect(page.getByRole("option")).toHaveCount(2);
  await service.release("slow");
  // The two names are already on screen, so without this pause the next check would pass before
  // the late answer could replace them.
  await page.waitForTimeout(300);
  await expect(page.getByRole("option")).toHaveText(["Ann Lee", "Hannah Cole"]);
});

test.describe("when a look-up fails", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("the members found before stay", async ({ page, service }) => {
    const input = picker(page, "several").getByRole("combobox");
    await input.fill("ann");
    await expect(page.getByRole("option")).toHaveCount(2);
    await service.rule({ path: "/search.json", status: 500 });
    // The wait is set up before the typing, since a response that arrives earlier would be missed.
    const failed = page.waitForResponse((response) => response.status() === 500);
    await input.fill("pe");
    await failed;
    await page.waitForTimeout(200);
    await expect(page.getByRole("option")).toHaveCount(2);
  });
});

test("the owner hears of every choice, and of none", async ({ page }) => {
  const several = picker(page, "several");
  for (const name of ["Ann Lee", "Hannah Cole"]) {
    await several.getByRole("combobox").fill(name);
    await page.getByRole("option", { name }).click();
  }
  await several.getByRole("button", { name: "Remove" }).first().click();
  await several.getByRole("button", { name: "Remove" }).click();

  const one = picker(page, "one");
  await one.getByRole("combobox").click();
  await page.getByRole("option", { name: "Peter Plain" }).click();
  await expect(one.getByRole("combobox")).toHaveValue("Peter Plain");
  await one.getByRole("button", { name: "Clear" }).click();
  // Ann is users-12 and Hannah users-22. Two choices grow the list, removing the first leaves
  // [users-22], removing the other leaves []. The single picker then reports users-5, and
  // "nothing" once cleared.
  await expect(told(page)).toHaveText(["[users-12]", "[users-12,users-22]", "[users-22]", "[]", "users-5", "nothing"]);
});

test("choosing from a picker's list leaves the dialog around it open", async ({ page }) => {
  await page.getByRole("button", { name: "Dialog" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox").click();
  await page.getByRole("option", { name: "Sue Perry" }).click();
  await expect(dialog.getByRole("button", { name: "Remove" })).toBeVisible();
});
