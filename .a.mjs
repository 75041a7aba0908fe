/*
 * Photographs the menu editor at three window widths: once its list is drawn, and again after the
 * button of `section2` is clicked.
 */
import { end, open } from "./.try.mjs";

for (const w of [1300, 800, 400]) {
  const page = await open("alan", w);
  await page.locator(".menuEditorPanel [data-key=l15] button").waitFor();
  await page.waitForTimeout(700);
  await page.screenshot({ path: `/tmp/h39shots/e-${w}.png` });
  await page.locator(".menuEditorPanel [data-key=section2] button").click();
  await page.waitForTimeout(900);
  await page.screenshot({ path: `/tmp/h39shots/d-${w}.png` });
}
await end();
