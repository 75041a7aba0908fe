/*
 * Checks that a member's own settings survive a reload and do not overwrite each other between two
 * windows. Values are set and read through the app's settings object in the page, and the record
 * of requests shows what was saved. A reload must wait until saving has ended, and reading must
 * wait until the app has started again.
 */
import { expect, openApp, started, test } from "./harness.ts";

test("a step of the tour that was seen stays seen", async ({ page, service, signIn }) => {
  await signIn("nina");
  const seen = () => page.evaluate(() => ZELTO.settings.get("tutorials.w1"));
  await openApp(page, "/");
  expect(await seen()).toBeUndefined();
  await page.evaluate(() => ZELTO.settings.set("tutorials.w1", 1).save());
  // Waits for the answer as well as the request, so that the reload cannot cut off the saving. The
  // list must hold exactly one entry.
  await expect.poll(async () => (await service.log("/client/1/")).map(({ status }) => status)).toEqual([200]);
  const [request] = await service.log("/client/1/");
  // The request names just the step that changed. Sending the whole set would let one window undo
  // what another had saved.
  expect(decodeURIComponent(request?.body ?? "")).toBe("settings[tutorials][w1]=1&as_user_id=");
  await page.reload();
  await started(page);
  // The number 1 was sent as form text, and so it comes back from the service as the string "1".
  expect(await seen()).toBe("1");
});

test("what two windows have seen of the tour stays seen, and so does their older menu", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // A second page of the same context shares cookies and storage with the first, as two windows of
  // one browser do.
  const other = await page.context().newPage();
  await openApp(other, "/");
  await page.evaluate(() => ZELTO.settings.set("tutorials.x1", 1).save());
  // The step reaches the other window without a reload, and is still the number that was set.
  await expect.poll(() => other.evaluate(() => ZELTO.settings.get("tutorials.x1"))).toBe(1);
  await other.evaluate(() => ZELTO.settings.set("tutorials.x2", 1).save());
  for (const [window, name] of [
    [page, "Mine"],
    [other, "Theirs"],
  ] as const) {
    // Neither window is reloaded between the two rounds, so the second saves its category after
    // the first has changed the menu. Both names must be there in the end.
    await window.evaluate(() => ZELTO.navEditorView.loadEditor());
    const editor = window.getByRole("dialog", { name: "Menu Editor" });
    await editor.getByRole("button", { name: "Create a New Category" }).click();
    await editor.getByLabel("Name").fill(name);
    await editor.getByRole("button", { name: "Save", exact: true }).click();
    await editor.getByRole("button", { name: "Save Changes" }).click();
    await expect(editor).toBeHidden();
  }
  await page.reload();
  await started(page);
  expect(await page.evaluate(() => ["x1", "x2"].map((step) => ZELTO.settings.get(`tutorials.${step}`)))).toEqual([
    "1",
    "1",
  ]);
  // Either order of the two names will do, as what counts is that neither was lost.
  expect(await page.evaluate(() => JSON.stringify(ZELTO.userMenuSettings))).toMatch(/Mine.*Theirs|Theirs.*Mine/);
});
