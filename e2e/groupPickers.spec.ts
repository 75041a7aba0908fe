/*
 * Drives the pickers of the `groupPickers` workbench page, where the last list item shows as JSON
 * what a picker told its owner. The tests type, paste or press Enter in a picker, then compare the
 * visible options and tags with that report, read by `lastTold`. The member is signed in before
 * the page opens, so the stored keys are there when the look-ups begin.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";

const input = (page: Page, region: string) =>
  page.getByRole("region", { name: region, exact: true }).getByRole("combobox");
const offered = (page: Page) => page.getByRole("listbox").getByRole("option");
const tags = (page: Page) => page.getByRole("button", { name: "Remove" });
const lastTold = async (page: Page) => JSON.parse(await page.getByRole("listitem").last().innerText());

async function paste(page: Page, lines: string[]): Promise<void> {
  // The text goes through the real clipboard and lands in the focused field, so the caller has to
  // focus one first.
  await page.evaluate((text) => navigator.clipboard.writeText(text), lines.join("\n"));
  await page.keyboard.press("Control+V");
}

test.beforeEach(async ({ signIn, workbench, context }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  await signIn("peter");
  await workbench("groupPickers");
});

test("members, groups and people from outside are chosen by typing", async ({ page, service }) => {
  const field = input(page, "members and groups");
  await field.click();
  await expect(offered(page).first()).toHaveText("Sue Perry");
  await field.pressSequentially("ann");
  await expect(offered(page)).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  const asked = (await service.log("/search.json")).filter(({ address }) => address.includes("type=12"));
  const question = (text: string) => `/search.json?limit=100&offset=0&q=${text}&auto=1&loop_id=0&type=12&room_groups=1`;
  // Three keys were typed, but they lead to one question, `ann`, besides the empty one that came
  // with the click.
  expect(asked.map(({ address }) => address)).toEqual([question(""), question("ann")]);

  await offered(page).nth(1).click();
  // An outside address may be chosen twice: with Anna Berg there are four tags now, which the
  // counts 5 and 6 below build on.
  for (const address of ["x@y.z", "x@y.z", "v@y.z"]) {
    await field.fill(address);
    await offered(page)
      .filter({ hasText: `Add "${address}"` })
      .click();
  }
  // Enter takes the first hit, even if it has not arrived yet. A text that fits nobody is not chosen.
  await field.fill("Somebody");
  await field.press("Enter");
  // The look-up must have been asked before the text is replaced; a count of 5 then shows that
  // this text added nobody.
  await expect.poll(async () => (await service.log("/search.json")).at(-1)?.address).toContain("q=Somebody");
  for (const [text, count] of [
    ["kim forty", 5],
    ["w@y.z", 6],
  ] as const) {
    await field.fill(text);
    await field.press("Enter");
    await expect(tags(page)).toHaveCount(count);
  }
  // The email address of a member who is chosen already adds nobody from outside.
  await field.fill("kim@acme.test");
  await field.press("Enter");
  await expect(field).toHaveValue("");
  expect(await lastTold(page)).toEqual(["users-14", "x@y.z", "x@y.z", "v@y.z", "users-40", "w@y.z"]);

  await field.fill("max");
  await expect(offered(page)).toHaveText(["Max Mohr"]);
  await field.press("Escape");
  await expect(offered(page)).toHaveCount(0);
  // After Escape the first Enter merely opens the list again, and the second one chooses.
  await field.press("Enter");
  await expect(offered(page)).toHaveText(["Max Mohr"]);
  await field.press("Enter");
  await expect(tags(page)).toHaveCount(7);

  await field.fill("ann");
  // Anna Berg is missing because she is chosen already.
  await expect(offered(page)).toHaveText(["Ann Lee", "Hannah Cole"]);
  await expectAccessible(page);
});

test("a pasted list becomes the people and groups whom it names", async ({ page }) => {
  const field = input(page, "members and groups");
  await field.fill("x@y.z");
  await offered(page).filter({ hasText: "Add" }).click();
  await field.fill("night");
  await expect(offered(page)).toHaveText(["Night shift"]);
  // Line by line: the first is `groups-4`, the second differs in case and stays a text, the empty
  // one is dropped, the fourth stays a text with its leading space, and the last is there already.
  // With the address typed before, that makes four entries.
  await paste(page, ["Night shift", "night shift", "", " Night shift", "x@y.z"]);
  await expect(tags(page)).toHaveCount(4);
  expect(await lastTold(page)).toEqual(["x@y.z", "groups-4", "night shift", " Night shift"]);
  await expect(field).toHaveValue("night");

  const warning = page.getByRole("alert");
  await paste(
    page,
    Array.from({ length: 150 }, (_, index) => `guest${index}@y.z`),
  );
  // Although 150 addresses come on top of four tags, there are 100 in the end.
  await expect(warning).toHaveText("Max number of pasted members is 100. Please use groups to associate more members.");
  await expect(tags(page)).toHaveCount(100);
  await field.press("a");
  // The warning goes at the first key, and does not wait for a pause.
  expect(await warning.count()).toBe(0);
});

test.describe("a look-up that fails", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("is told of until the next key, one that was given up is not", async ({ page, service }) => {
    const field = input(page, "members and groups");
    const error = page.getByText("Failed to Fetch Options");
    // The question for `a` is held back while the one for `hannah` is answered. Let go later, it
    // must not overwrite the newer hits.
    await service.rule({ path: "/search.json", query: "q=a&", hold: "slow" });
    await field.fill("a");
    await expect.poll(async () => (await service.log("/search.json")).at(-1)?.address).toContain("q=a&");
    await field.fill("hannah");
    await expect(offered(page)).toHaveText(["Hannah Cole"]);
    await service.release("slow");
    await page.waitForTimeout(200);
    await expect(offered(page)).toHaveText(["Hannah Cole"]);
    await expect(error).toHaveCount(0);

    await service.rule({ path: "/search.json", status: 500 });
    await field.press("Backspace");
    await expect(error).toBeVisible();
    await expect(offered(page)).toHaveText(["Hannah Cole"]);
    await field.press("Backspace");
    // Read once, without waiting: the message has to go with the key, before the next look-up has
    // an outcome.
    expect(await error.count()).toBe(0);
  });
});

test("a chosen group is offered still, and a second choice takes it back", async ({ page }) => {
  const field = input(page, "groups");
  await field.fill("r&d");
  await offered(page).filter({ hasText: "R&D" }).click();
  expect(await lastTold(page)).toEqual(["groups-3"]);
  await field.press("Enter");
  await field.fill("r&d");
  // Unlike a chosen member, a chosen group stays among the options, because choosing it again
  // removes it.
  await expect(offered(page)).toHaveText(["R&D"]);
  await offered(page).click();
  expect(await lastTold(page)).toEqual([]);
});

test("a permission is for a level, for members or for groups", async ({ page }) => {
  const always = { permissionType: "admin", permissionValue: "super" };
  const permission = page.getByRole("region", { name: "permission" });
  expect(await lastTold(page)).toEqual(always);
  await permission.getByLabel("Admin Level").selectOption("team");
  // Both selections are empty objects as long as nobody is chosen; chosen members come as a list.
  const byLevel = { ...always, adminLevelSelected: "team", usersSelected: {}, groupsSelected: {} };
  expect(await lastTold(page)).toEqual(byLevel);

  // Nobody keeps a right that the screen does not show any more.
  const nobody = { ...always, adminLevelSelected: "", usersSelected: {}, groupsSelected: {} };
  await permission.getByLabel("Security Type").selectOption("user");
  expect(await lastTold(page)).toEqual(nobody);
  for (const name of ["Ann Lee", "Kim Forty"]) {
    await permission.getByPlaceholder("search for user").fill(name);
    await offered(page).filter({ hasText: name }).click();
  }
  // Further fields of a member are allowed here, but not further members, since the lengths of the
  // lists must agree.
  expect(await lastTold(page)).toMatchObject({
    ...always,
    adminLevelSelected: "",
    usersSelected: [{ user_id: 12 }, { user_id: 40 }],
    groupsSelected: {},
  });

  await permission.getByLabel("Security Type").selectOption("admin");
  await expect(permission.getByLabel("Admin Level")).toHaveValue("");
  expect(await lastTold(page)).toEqual(nobody);
});

test("an entry of a short list shows once its owner has taken it", async ({ page }) => {
  const field = page.getByRole("region", { name: "form" }).getByRole("combobox");
  await field.fill("eve");
  // A click needs exactly one match, so this also checks that `eve` leaves a single option.
  await offered(page).click();
  await expect(field).toHaveValue("Event");
  await page.getByRole("button", { name: "Clear" }).click();
  await expect(field).toHaveValue("");
  expect(await lastTold(page)).toBeNull();
});
