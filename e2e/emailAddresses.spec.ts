/*
 * Browser tests for the email addresses on a member's profile page: adding one, choosing among
 * them and removing them. Each address is a row, with a radio button for where notifications go
 * and a checkbox for whether others see it. The tests compare the rows with the addresses shown on
 * the page, and use the service's log, its outbox or a reload to see what really took effect.
 * Answers are held back or refused on purpose to watch the moment in between.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const box = (page: Page) => page.locator("#emailSettings");
const row = (page: Page, email: string) => box(page).getByRole("row", { name: email });
const input = (page: Page) => box(page).getByRole("textbox", { name: "New email address" });
/** The addresses that others see on the member's page. */
const shown = (page: Page) => page.locator("#emailProfileField .sEmail");

test("a new address is asked to prove itself", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/members/5/profiles");
  await expect(row(page, "new@home.test")).toContainText("Awaiting confirmation.");
  await box(page).getByRole("button", { name: "+ Add New Email" }).click();
  await expect(input(page)).toBeFocused();
  // Typed key by key, as members do.
  await input(page).pressSequentially("x@");
  await expect(input(page)).toHaveValue("x@");
  await box(page).getByRole("button", { name: "Add", exact: true }).click();
  await expect(toast(page)).toContainText("Please enter a valid email address");
  await expect(input(page)).toHaveCSS("border-color", "rgb(217, 48, 37)");
  // An address that is not valid is stopped in the page, before any request.
  expect(await service.log("/secondary_email")).toEqual([]);

  // The address of somebody else is refused, and stays in the field.
  await input(page).fill("ann@acme.test");
  await input(page).press("Enter");
  await expect(toast(page)).toContainText("This address is already in use.");
  await expect(input(page)).toHaveValue("ann@acme.test");

  await input(page).fill("peter@club.test");
  await input(page).press("Enter");
  await expect(toast(page)).toContainText("A validation email has been sent to your new email address.");
  await expect(row(page, "peter@club.test")).toContainText("Awaiting confirmation.");
  await expect(input(page)).toBeHidden();
  // One message in all: the refused address got none, and the waiting one gets its own only after
  // Resend.
  expect((await service.outbox()).map(({ to }) => to)).toEqual(["peter@club.test"]);
  await box(page).getByRole("button", { name: "Resend: new@home.test" }).click();
  // Polled, because nothing on the page is awaited that would tell when the message has gone out.
  await expect.poll(async () => (await service.outbox()).at(-1)?.to).toBe("new@home.test");
  await expectAccessible(page);
});

test("members choose where they are notified and what their page shows", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/members/5/profiles");
  const home = row(page, "peter@home.test");
  // Holds the answer back, so that the check below sees the radio buttons change before the
  // service has replied.
  await service.rule({ path: "/secondary_email/*", hold: "promotion" });
  await home.getByRole("radio").check();
  await expect(row(page, "peter@acme.test").getByRole("radio")).not.toBeChecked();
  await service.release("promotion");
  await home.getByRole("checkbox").check();
  // The update must not take the focus away from somebody who works with the keyboard.
  await expect(home.getByRole("checkbox")).toBeFocused();
  await expect(shown(page)).toHaveText(["peter@acme.test", "peter@home.test"]);
  await row(page, "new@home.test").getByRole("button", { name: "Remove" }).click();
  await expect(row(page, "new@home.test")).toHaveCount(0);
  // The member's main address offers no removal, even when notifications go elsewhere.
  await expect(row(page, "peter@acme.test").getByRole("button", { name: "Remove" })).toHaveCount(0);

  // After a reload the choices can only come from the service.
  await page.reload();
  await expect(home.getByRole("radio")).toBeChecked();
  await expect(home.getByRole("checkbox")).toBeChecked();
  await expect(shown(page)).toHaveText(["peter@acme.test", "peter@home.test"]);
});

test("an address that is shown in two windows is shown", async ({ page, signIn, elsewhere }) => {
  await signIn("peter");
  await openApp(page, "/members/5/profiles");
  const other = await elsewhere("peter");
  await openApp(other, "/members/5/profiles");
  const choice = (window: Page) => row(window, "peter@home.test").getByRole("checkbox");
  // The second window was loaded before the change and still shows the old state. If a tick merely
  // toggled the stored value, the second one would hide the address again.
  await expect(choice(other)).not.toBeChecked();
  for (const window of [page, other]) {
    await choice(window).check();
    // Lets each request finish before the other window acts or the page reloads.
    await window.waitForLoadState("networkidle");
  }
  await page.reload();
  await expect(choice(page)).toBeChecked();
});

test("administrators remove a member's last address only when they mean it", async ({ page, service, signIn }) => {
  // Leaves the member with a single address, so that removing it brings up the question.
  await service.data("members", 7, { email_corporate: "" });
  await signIn("tina");
  await openApp(page, "/members/7/profiles");
  const remove = row(page, "jdoe@acme.test").getByRole("button", { name: "Remove" });
  const question = page.locator("#confirmMsg");
  await remove.click();
  await expect(question).toContainText("This is your only email address.");
  await question.getByRole("button", { name: "Cancel" }).click();
  await expect(question).toBeHidden();
  // The row is still there after Cancel, so the removal can be asked for again.
  await remove.click();
  await question.getByRole("button", { name: "Delete" }).click();
  await expect(row(page, "jdoe@acme.test")).toHaveCount(0);
});

test("a refused choice goes back to what it was", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/Failed to load resource/);
  await signIn("peter");
  await openApp(page, "/members/5/profiles");
  const home = row(page, "peter@home.test");
  const errors = [{ zelto_code: 400, zelto_message: "Not <now>." }];
  // Held back because check() itself requires the button to end up checked; the refusal may only
  // arrive after that.
  await service.rule({ path: "/secondary_email/*", json: { errors }, hold: "refusal" });
  await home.getByRole("radio").check();
  await service.release("refusal");
  await expect(home.getByRole("radio")).not.toBeChecked();
  await expect(toast(page)).toContainText("Not <now>.");

  // The choice also goes back when the service cannot be reached.
  await service.rule({ path: "/emails/*", drop: true, times: 0 });
  // A plain click, since check() would fail if the box had already gone back by the time it looks.
  await home.getByRole("checkbox").click();
  await expect(home.getByRole("checkbox")).not.toBeChecked();
  await expect(shown(page)).toHaveText(["peter@acme.test"]);
});
