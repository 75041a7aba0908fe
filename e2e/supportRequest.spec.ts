/*
 * Takes a request for help through its whole course: missing fields, a file chosen by mistake, a
 * refused attempt and one that succeeds. The page's menu answer is changed on its way, which has
 * to be set up before signing in. At the end the letter in the service's outbox is compared with
 * what was filled in.
 */
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

test("a member asks the makers of the app for help", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/400/);
  // The entry for help is only in the menu of some apps.
  await page.route("**/menu.json", async (route) => {
    const answer = await route.fetch();
    const { menu, ...others } = await answer.json();
    const support = { key: "support", id: "support", type: "link", link_type: "default", name: "Help", icon: "faHome" };
    menu.default_links_info.support = support;
    menu.order.push("support");
    await route.fulfill({ json: { menu, ...others } });
  });
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#navView").getByText("Help", { exact: true }).click();

  const dialog = page.getByRole("dialog", { name: "Contact Acme support" });
  const send = dialog.getByRole("button", { name: "Submit Request" });
  await expect(dialog.getByLabel("How Can We Help You?")).toContainText("Question");
  await send.click();
  await expect(dialog.getByRole("alert")).toHaveText(["Subject Required", "Description Required"]);
  await expectAccessible(page);
  await dialog.getByLabel("Subject").fill("Pictures");
  // Filling one field takes away its own alert and leaves the other.
  await expect(dialog.getByRole("alert")).toHaveText(["Description Required"]);
  await dialog.getByLabel("Please provide any details below").fill("They stay grey.");
  await dialog.getByRole("switch").check();
  // The names are out of alphabetical order, so the final check would notice if the files were
  // sorted on the way.
  const files = ["b.txt", "a.txt"].map((name) => ({ name, mimeType: "text/plain", buffer: Buffer.from(name) }));
  const picker = dialog.locator("input[type=file]");
  await picker.setInputFiles({ name: "wrong.txt", mimeType: "text/plain", buffer: Buffer.from("x") });
  // After a choice the keyboard stands on the button that undoes it, and Enter leads back to the
  // picker. So "wrong.txt" must be missing from the letter.
  await expect(dialog.getByRole("button", { name: "Remove" })).toBeFocused();
  await page.keyboard.press("Enter");
  await expect(picker).toBeFocused();
  await picker.setInputFiles(files);

  // The rule refuses the first attempt; the second click gets through without another rule. In
  // between, the dialog has to keep what was typed.
  await service.rule({ method: "POST", path: "/support_request*", status: 400, json: { errors: [{ message: "No" }] } });
  await send.click();
  await expect(toast(page)).toContainText("We have experienced an issue");
  await expect(dialog.getByLabel("Subject")).toHaveValue("Pictures");
  await send.click();
  await expect(toast(page)).toContainText("Thank you for contacting us.");
  await expect(dialog).toBeHidden();
  const [letter] = await service.outbox();
  // No category is chosen in this test, so "9" is what the form starts with. The switch arrives as
  // the text "true".
  expect(letter).toMatchObject({
    kind: "support",
    subject: "Pictures",
    description: "They stay grey.",
    category: "9",
    is_urgent: "true",
    files: ["b.txt", "a.txt"],
  });
});
