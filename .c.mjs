/*
 * Gives a menu section and two rooms a very long title, then photographs the menu editor in a wide
 * and a narrow window. The data is changed before the first page opens, so that both pages load
 * with the long titles.
 */
import { open, end } from "./.try.mjs";
const ask = (path, body) => fetch(`http://localhost:6300/__test/${path}`, { method: "POST", body: JSON.stringify(body) });
const long = "Quarterly planning of the northern sales organisation and its many partner firms";
await ask("as", { user: "alan", method: "PUT", path: "/menu.json", body: { updates: {
  section1: { key: "section1", itemType: "category", parent: "main", sortAfter: "yuseman", action: "updated", timestamp: 1, info: { key: "section1", title: long, type: "category", expand: 1 } } } } });
await ask("data", { kind: "rooms", id: 15, patch: { name: long } }).then(async (r) => console.log(await r.text()));
await ask("data", { kind: "rooms", id: 30, patch: { name: long } });
for (const w of [1300, 400]) {
  const page = await open("alan", w);
  const panel = page.locator(".menuEditorPanel");
  await panel.locator("[data-key=l15] button").waitFor();
  await panel.locator("[data-key=l15] button").hover();
  await page.waitForTimeout(500);
  await page.screenshot({ path: `/tmp/h39shots/long-${w}.png` });
  // The browser stops at the end of the list, so 3000 shows the last entries of any list with less
  // to scroll.
  await panel.locator(".menuScrollList").evaluate((e) => e.scrollTo(0, 3000));
  await page.waitForTimeout(300);
  await page.screenshot({ path: `/tmp/h39shots/long2-${w}.png` });
  await panel.locator(".menuScrollList").evaluate((e) => e.scrollTo(0, 0));
  await panel.locator("[data-key=l15] button").click();
  await page.waitForTimeout(900);
  await page.screenshot({ path: `/tmp/h39shots/long3-${w}.png` });
  // Closes the dialog, which would otherwise lie over the next button.
  await page.keyboard.press("Escape");
  await panel.locator("[data-key=chatsSection] button").click();
  await page.waitForTimeout(900);
  await page.screenshot({ path: `/tmp/h39shots/special-${w}.png` });
  await page.keyboard.press("Escape");
  // The header's toggle is pressed at the narrow width only, and as the last step, because the
  // navigation is not closed again.
  if (w === 400) {
    await page.locator("#headerNavToggle").click();
    await page.waitForTimeout(900);
    await page.screenshot({ path: `/tmp/h39shots/nav-${w}.png` });
  }
}
await end();
