/*
 * Moves a menu entry to another parent category, then confirms the change twice while the test
 * service spoils `/menu.json`: once with status 500, once with `drop`.
 */
import { open, end } from "./.try.mjs";
const ask = (path, body) => fetch(`http://localhost:6300/__test/${path}`, { method: "POST", body: JSON.stringify(body) });
const page = await open("alan", 1300);
await page.locator(".menuEditorPanel [data-key=l15] button").click();
await page.getByRole("dialog").getByLabel("Parent category").selectOption({ label: "Archive" });
await page.getByRole("dialog").getByRole("button", { name: "Save" }).click();
await page.getByRole("button", { name: "Save changes" }).click();
for (const spoilt of [{ status: 500, json: { error: "no" } }, { drop: true }]) {
  console.log(await (await ask("rules", { path: "/menu.json", ...spoilt })).text());
  const t = Date.now();
  // A known text in the error line lets the log tell a new message from an old one.
  await page.evaluate(() => ZELTO.y.errorMsg("Nothing yet"));
  await page.getByRole("dialog").getByRole("button", { name: "Confirm" }).click();
  // Twelve readings, half a second apart, follow the dialog for about six seconds.
  for (let i = 0; i < 12; i++) { await page.waitForTimeout(500); console.log(Date.now() - t, await page.locator("#errorMsg").innerText(), await page.getByRole("dialog").innerText()); }
}
await end();
