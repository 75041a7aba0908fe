import { expect, expectAccessible, openApp, test } from "./harness.ts";

test.use({ expectedErrors: [/Failed to load resource/] });

test("the older menu is arranged by plug-in code that opens its editor", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const editor = page.getByRole("dialog", { name: "Menu Editor" });
  const titles = () => editor.locator(".navEditRow:visible span").allTextContents();
  const save = editor.getByRole("button", { name: "Save Changes" });
  await page.evaluate(() => ZELTO.navEditorView.loadEditor());
  await expect(editor).toBeVisible();
  await expect(save).toBeHidden();
  await expectAccessible(page);

  await editor.getByRole("button", { name: "Create a New Category" }).click();
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  await expect(page.locator("#errorMsg")).toContainText("Name is required");
  await editor.getByLabel("Name").fill("Places <b>");
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  await expect.poll(async () => (await titles())[0]).toBe("Places <b>");

  // A tap beside the dialog leaves what is typed, and the end of a category cannot be chosen.
  await editor.getByRole("button", { name: "Edit Places <b>" }).click();
  await editor.getByLabel("Name").fill("Offices");
  await editor.locator(".navEditRow", { hasText: "Home" }).click({ position: { x: 90, y: 10 } });
  await expect(editor.getByLabel("Name")).toHaveValue("Offices");
  await page.keyboard.press("Escape");
  await editor.locator(".dragLock").first().dblclick();
  await expect(editor.getByLabel("Name")).toHaveCount(0);

  await editor.getByRole("button", { name: "Edit Support desk" }).click();
  await editor.getByLabel("Parent Category").selectOption("Places <b>");
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  await expect.poll(async () => (await titles()).slice(0, 2)).toEqual(["Places <b>", "Support desk"]);

  // Out of its category, below the end of it.
  await editor.locator(".navEditRow", { hasText: "Support desk" }).hover({ position: { x: 90, y: 10 } });
  const box = await editor.locator(".navEditRow", { hasText: "Support desk" }).boundingBox();
  await page.mouse.down();
  for (const step of [10, 30, 50, 70])
    await page.mouse.move((box?.x ?? 0) + 90, (box?.y ?? 0) + 10 + step, { steps: 3 });
  await page.mouse.up();
  await expect(page.locator("#listItemPlaceholder")).toHaveCount(0);

  await service.rule({ path: "/side_menu/0/member_settings", status: 500, json: { error: "Not now" }, times: 1 });
  await save.click();
  await expect(page.locator("#errorMsg")).toContainText("Not now");
  await save.click();
  await expect(editor).toBeHidden();
  const place = () => page.evaluate(() => ZELTO.navItems.get("l15")?.get("parent"));
  await expect.poll(place).toBe("0");
  await page.reload();
  await expect.poll(() => page.evaluate(() => JSON.stringify(ZELTO.userMenuSettings))).toContain("Places <b>");
});
