/*
 * Tries the suggestion pop-up on a workbench page that shows the chosen word and counts how often
 * the form was sent. One field is filled again and again, first with the gate shut, then open, and
 * the rows, the marked row and the focus are checked after each key or click.
 */
import { expect, test } from "./harness.ts";

test("the pop-up completes a word by keyboard and by pointer, and the form is not sent", async ({
  page,
  service,
  signIn,
  workbench,
}) => {
  await signIn("peter");
  await workbench("autoSuggest");
  const field = page.getByLabel("Text");
  const chosen = page.getByLabel("Chosen");
  const rows = page.locator(".autoSuggestItem");
  const marked = page.locator(".autoSuggestItem.selected");

  // Nothing is suggested until the gate is open.
  await field.fill("@an");
  // Waits for the request first; otherwise the missing rows could just mean that no answer had
  // come yet.
  await expect.poll(() => service.asked("/search")).toHaveLength(1);
  await expect(rows).toHaveCount(0);

  await page.getByRole("button", { name: "Open the gate" }).click();
  await field.fill("@ann");
  await expect(rows).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  await expect(rows.first().locator(".userAvatar")).toBeVisible();
  // The first row is marked from the start, so up wraps round to the last of the three and down
  // wraps back.
  await field.press("ArrowUp");
  await expect(marked).toHaveText("Hannah Cole");
  await field.press("ArrowDown");
  await expect(marked).toHaveText("Ann Lee");
  await field.press("Enter");
  await expect(chosen).toHaveText("@ann");
  await expect(rows).toHaveCount(0);
  await expect(page.getByLabel("Sent")).toHaveText("0");
  await expect(field).toBeFocused();

  await field.fill("#plan");
  await rows.getByText("#plan-a1").click();
  await expect(chosen).toHaveText("#plan-a1");
  await expect(field).toBeFocused();

  // Escape also shuts the gate, so that Enter sends the form.
  await field.fill("@anna");
  await expect(rows).toHaveCount(2);
  await field.press("Escape");
  await expect(rows).toHaveCount(0);
  await field.press("Enter");
  await expect(page.getByLabel("Sent")).toHaveText("1");
});
