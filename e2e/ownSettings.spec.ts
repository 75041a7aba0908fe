import { expect, openApp, started, test } from "./harness.ts";

test("a step of the tour that was seen stays seen", async ({ page, service, signIn }) => {
  await signIn("nina");
  const seen = () => page.evaluate(() => ZELTO.settings.get("tutorials.w1"));
  await openApp(page, "/");
  expect(await seen()).toBeUndefined();
  await page.evaluate(() => ZELTO.settings.set("tutorials.w1", 1).save());
  await expect.poll(async () => (await service.log("/client/1/")).map(({ status }) => status)).toEqual([200]);
  const [request] = await service.log("/client/1/");
  expect(decodeURIComponent(request?.body ?? "")).toBe("settings[tutorials][w1]=1&as_user_id=");
  await page.reload();
  await started(page);
  expect(await seen()).toBe("1");
});
