/*
 * Goes through the sign-in screens of an edition where staff begin with an employee id. The
 * service's settings are chosen before the page opens, and the id that is entered decides what
 * follows: an error, a form to claim the account, a password, or an identity provider. The first
 * test stays on one page through two refusals, while the second starts afresh between two members.
 */
import { expect, expectAccessible, expectSignedIn, test } from "./harness.ts";

test("staff claim their account with the employee id", async ({ page, service }) => {
  await service.settings("orvik");
  await page.goto("/");
  const id = page.getByPlaceholder("Employee ID or email");
  const message = page.locator(".login-error-msg");
  await expect(page.getByText("Terrune Staff")).toBeVisible();
  await expectAccessible(page);
  // An unknown id leaves the same field in place, so the next id can be entered without a reload.
  await id.fill("E999");
  await id.press("Enter");
  await expect(message).toHaveText("Employee ID or Email not registered.");

  await id.fill("E100");
  await id.press("Enter");
  await expect(page.getByLabel("Employee ID")).toHaveValue("E100");
  await page.getByLabel("Date Of Birth").fill("1990-07-04");
  await page.getByLabel("Email Address").fill("emma@acme.test");
  await page.getByLabel("Set Password").fill("secret");
  // The passwords differ on purpose. The record read below already holds a POST at this point, so
  // the form is sent even when they do not match, and the message comes after that.
  await page.getByLabel("Verify Password").fill("other");
  const claim = page.getByRole("button", { name: "Join Now" });
  await claim.click();
  await expect(message).toHaveText("The passwords do not match.");
  await expect(page.getByLabel("Email Address")).toHaveValue("emma@acme.test");
  const sent = (await service.log("/verifyjoinnow.json")).find(({ method }) => method === "POST");
  // The date field takes 1990-07-04 and the service receives 07/04/1990. The phone number that was
  // not filled in goes out as empty text. If nothing had been sent, parsing would throw and end
  // the test here.
  expect(JSON.parse(sent?.body ?? "")).toMatchObject({ date_of_birth: "07/04/1990", phone: "" });

  // Just this one field is entered again, because the refusal kept the other entries.
  await page.getByLabel("Verify Password").fill("secret");
  await claim.click();
  await expectSignedIn(page, "Emma Hart");
});

test("staff with an account are asked for the password, or sent to their provider", async ({ page, service }) => {
  await service.settings("orvik");
  await page.goto("/");
  const id = page.getByPlaceholder("Employee ID or email");
  await id.fill("E300");
  await id.press("Enter");
  await expect(page.getByPlaceholder("Email or Username")).toHaveValue("E300");
  await page.getByPlaceholder("Password").fill("test");
  await page.getByRole("button", { name: "Log In" }).click();
  await expectSignedIn(page, "Hannah Cole");

  // A page without the application: the one that is open would go on asking without its keys.
  await page.goto("/__test/outbox");
  // Storage belongs to the origin and not to the page, so clearing it here also clears what the
  // application had kept.
  await page.evaluate(() => {
    localStorage.clear();
    sessionStorage.clear();
  });
  await page.goto("/");
  // The locator is looked up anew at each use, so it also finds the field in the newly loaded
  // page.
  await id.fill("E200");
  await id.press("Enter");
  await expect(page.getByRole("heading", { name: "Identity provider" })).toBeVisible();
  await expect(page.getByLabel("User name")).toHaveValue("E200");
});
