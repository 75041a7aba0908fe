/*
 * Walks through the page at /trainingPermissions in a browser, against a service whose answers a
 * test can hold back and whose requests it can read afterwards. The tests sign in before they open
 * the page, and choose a course by its button to see its permissions. Where the order of answers
 * matters, a rule with a named hold is set before the click that sends the request, and released
 * once the page has reached the state in question.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const permissions = (page: Page) => page.locator(".genericControllableItem");
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const dialog = (page: Page) => page.getByRole("dialog");
const rooms = "/loops.json?filter=training_events";

test.use({ viewport: { width: 1200, height: 900 } });

test("an administrator says who may assign and join a course", async ({ page, service, signIn }) => {
  // The log of this path also holds reads and removals, so only the POSTs are kept: one for each
  // permission that is added.
  const posts = async () => (await service.log("/permissions.json")).filter(({ method }) => method === "POST");
  await signIn("alan");
  await openApp(page, "/trainingPermissions");
  await button(page, "Great course").click();
  await expect(button(page, "Great course")).toHaveAttribute("aria-pressed", "true");
  // Both boxes are measured at a width of 1200. An equal top edge means that the two lists stand
  // beside each other.
  const [list, beside] = await Promise.all(
    [".widescreen-dashboard-listsearchable", ".widescreen-dashboard-listgeneric"].map((name) =>
      page.locator(name).boundingBox(),
    ),
  );
  expect(beside?.y).toBe(list?.y);
  await expectAccessible(page);

  await button(page, "+ Add New").click();
  // Confirming with nothing chosen closes the dialog and must send nothing, which the empty list
  // of POSTs shows.
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(dialog(page)).toBeHidden();
  expect(await posts()).toEqual([]);

  await button(page, "+ Add New").click();
  await dialog(page).getByRole("combobox").selectOption("Night shift");
  for (const name of ["Can assign", "Can join"]) await dialog(page).getByRole("checkbox", { name }).check();
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  // One group with two ticked boxes makes two entries and two POSTs. An array given to toHaveText
  // fixes the number and the order of the entries too.
  await expect(permissions(page)).toHaveText(["Night shiftCan assign", "Night shiftCan join"]);
  expect(await posts()).toHaveLength(2);

  // With the answer to the removal held back, the entry can only vanish because the page takes it
  // away without waiting.
  await service.rule({ method: "DELETE", path: "/permissions.json", hold: "removal" });
  await permissions(page).first().getByRole("button").click();
  await expect(permissions(page)).toHaveText(["Night shiftCan join"]);
  // The pressed button is gone with its entry, so the focus has to move to the one that is left.
  // The locator is strict and would fail if two buttons were still there.
  await expect(permissions(page).getByRole("button")).toBeFocused();
  // The course is chosen again before the service has removed the permission.
  await button(page, "Great course").click();
  await service.release("removal");
  await expect(permissions(page)).toHaveText(["Night shiftCan join"]);
  // A fresh page has nothing but the service's word, so this shows that the removal was stored and
  // not just drawn.
  await page.reload();
  await button(page, "Great course").click();
  await expect(permissions(page)).toHaveText(["Night shiftCan join"]);
});

test("rooms are filtered when the administrator says so", async ({ page, service, signIn }) => {
  // Gives the address asked for last, or undefined as long as there was none.
  const latest = async () => (await service.asked("/loops.json")).at(-1);
  await signIn("alan");
  await openApp(page, "/trainingPermissions");
  await button(page, "First steps").click();
  await expect(permissions(page)).toHaveCount(2);
  const field = page.getByRole("textbox", { name: "Filter" });
  // Typing alone asks for nothing: the last address is still that of the first load until Enter is
  // pressed.
  await field.fill("R&D +1");
  expect(await latest()).toBe(rooms);
  await field.press("Enter");
  // The text has to arrive as one value: & becomes %26, the space %20 and + becomes %2B.
  // Unencoded, the & would end the value and the + could be read as a space.
  await expect.poll(latest).toBe(`${rooms}&name_like=R%26D%20%2B1`);
  await expect(page.getByText("Manage Permissions")).toBeHidden();
  await button(page, "Clear").click();
  // Clearing asks again with an empty name instead of leaving the parameter out, and returns the
  // focus to the field.
  await expect.poll(latest).toBe(`${rooms}&name_like=`);
  await expect(field).toHaveValue("");
  await expect(field).toBeFocused();
  await expect(button(page, "First steps")).toBeVisible();
});

test("the permissions are those of the room that was chosen last", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/trainingPermissions");
  await service.rule({ path: "/permissions.json", hold: "slow" });
  // Listening starts before the clicks, since the event could otherwise pass unseen. The request
  // fails because the page gives it up when another course is chosen.
  const givenUp = page.waitForEvent("requestfailed", (request) => request.url().endsWith("role_id=5"));
  await button(page, "First steps").click();
  await button(page, "Course 255 Talking to customers").click();
  await givenUp;
  // The held answer is let go only after its request was given up, so what follows shows that it
  // cannot replace the list of the later course.
  await service.release("slow");
  await expect(permissions(page)).toHaveText(["EverybodyCan join"]);
});

test("the button that adds a permission is in view also where the lists are below each other", async ({
  page,
  signIn,
}) => {
  await signIn("alan");
  await openApp(page, "/trainingPermissions");
  await button(page, "First steps").click();
  for (const width of [600, 820]) {
    await page.setViewportSize({ width, height: 600 });
    // A ratio of 1 asks for the whole button to be in view, not just an edge of it.
    await expect(button(page, "+ Add New")).toBeInViewport({ ratio: 1 });
  }
});
