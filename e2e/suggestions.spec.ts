/*
 * Types into a field of the workbench and checks which names are suggested, in which order, and
 * which searches were sent for them.
 */
import { expect, test } from "./harness.ts";

test("names are suggested, and asked for only as long as some may be unknown", async ({
  page,
  service,
  signIn,
  workbench,
}) => {
  await signIn("peter");
  await workbench("suggestions");
  const field = page.getByLabel("Text");
  const names = page.getByLabel("Suggestions").getByRole("listitem");

  await field.fill("@ann");
  await expect(names).toHaveText(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  await field.fill("@anna");
  await expect(names).toHaveText(["Anna Berg", "Hannah Cole"]);
  // Three names are fewer than the limit of 10, so the answer to "ann" is complete and "anna" is
  // filtered from it without another request.
  expect(await service.asked("/search")).toEqual(["/search.json?auto=1&q=ann&type=1&limit=10"]);

  await field.fill("#plan");
  await expect(names).toHaveText(["plan-a1"]);
  await field.fill("@(");
  await expect(names).toHaveText(["<img src=x onerror=alert(1)>"]);
});
