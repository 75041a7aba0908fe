import type { Locator } from "@playwright/test";
import { launchChromium } from "../scripts/browsers.js";
import { expect, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

// Members' browsers open a window only after a press. The test runner's own switch would allow all.
test.use({ launchOptions: { ...launchChromium(), ignoreDefaultArgs: ["--disable-popup-blocking"] } });

const frame = ".fieldViewSafeIFrame > iframe";
const replyBox = "#replyInlineBox [contenteditable=true]";

async function paste(service: TestService, code: string): Promise<void> {
  const body = `<htmlcode><input id="i" aria-label="Form"><a href="/utils/terms.html?own">Terms</a>${code}`;
  await service.as("ann", "POST", "/posts/345/comments", { body, status: "visible" });
}

test("pasted code cannot read along", async ({ page, service, signIn }) => {
  await paste(service, "<script>setInterval(() => i.focus(), 50)</script>");
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.frameLocator(frame).getByLabel("Form").waitFor();
  const reply = page.locator(replyBox);
  await reply.click();
  await expect(page.locator(frame)).toHaveCount(0);
  await page.keyboard.type("Nobody else reads this");
  await expect(reply).toHaveText("Nobody else reads this");
});

test("pasted code opens no page when its post is opened", async ({ page, context, service, signIn }) => {
  const ask = 'i.focus(); parent.postMessage({ action: "openLink", href: "/utils/terms.html?unasked" }, "*")';
  await paste(service, `<script>setInterval(() => { ${ask} }, 300)</script>`);
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#p345").click();
  await page.waitForTimeout(3000);
  expect(context.pages()).toHaveLength(1);
});

test.describe("readers type in a pasted form and follow its links", () => {
  test.use({ hasTouch: true });

  for (const way of ["mouse", "finger", "keyboard"] as const) {
    test(`by ${way}`, async ({ page, context, service, signIn }) => {
      test.slow();
      await paste(service, "");
      await signIn("peter");
      await openApp(page, "/posts/345");
      const field = page.frameLocator(frame).getByLabel("Form");
      const link = page.frameLocator(frame).getByRole("link", { name: "Terms" });
      await field.waitFor();
      const reply = page.locator(replyBox);
      const press = (place: Locator) => (way === "finger" ? place.tap() : place.click());
      await press(reply);
      await page.keyboard.type("Hello");
      // Nobody is quicker.
      await page.waitForTimeout(400);
      if (way === "keyboard") {
        for (let i = 0; i < 30 && !(await field.evaluate((input) => input.matches(":focus"))); i += 1) {
          await page.keyboard.press("Shift+Tab");
          await page.waitForTimeout(50);
        }
      } else {
        await press(field);
      }
      await page.keyboard.type("My order");
      await expect(field).toHaveValue("My order");
      await expect(reply).toHaveText("Hello");

      const follow = async () => {
        if (way !== "keyboard") return press(link);
        await link.focus();
        await page.keyboard.press("Enter");
      };
      // Soon after a press in the page itself the reader is asked.
      await page.evaluate(() => window.dispatchEvent(new KeyboardEvent("keydown", { key: "Shift" })));
      await follow();
      const asked = context.waitForEvent("page");
      await page.locator("#confirmMsg").getByRole("button", { name: "Continue" }).click();
      await (await asked).close();
      await page.evaluate(() => {
        const later = performance.now() + 6000;
        performance.now = () => later;
      });
      const opened = context.waitForEvent("page");
      await follow();
      await expect(await opened).toHaveURL(/terms\.html\?own$/);
    });
  }
});
