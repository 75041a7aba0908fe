/*
 * Signs in once per group of addresses and visits the group's screens one after the other in the
 * same page. On each screen it waits for the drawing, then expects exactly one visible main
 * heading and runs the accessibility check. The three groups become three tests, so a failing
 * screen ends only the visits of its own group.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const places = [
  ...["/", "/loops/12", "/loops/12/posts", "/loops/12/members?q=", "/archived/12", "/folders/102/posts"],
  ...["/loops/5/posts?tab=training", "/loops/15/posts?tab=ticketing", "/loops/18/posts?tab=tasks", "/loops/31/posts"],
  ...["/loops/12/posts?tab=analytics", "/loops/32/posts", "/loops/3/posts?tab=policy"],
  ...["/notifications", "/subscribed", "/notifications/1/member_settings/0", "/bookmarks/0/posts", "/private_posts"],
  ...["/posts", "/featured_posts", "/realtime", "/loops", "/search?q=gear", "/search?q=&form_id_i=2"],
];
const posts = ["/posts/123", "/posts/345", "/posts/349", "/posts/350", "/posts/380", "/posts/400", "/posts/500"];
const dashboards = [
  ...["/members/7/profiles", "/calendar", "/tasks", "/training", "/mytraining", "/managees", "/trainingPermissions"],
  ...["/rooms/21/chat", "/rooms", "/rooms/12/edit", "/forms", "/forms/1/edit", "/menuEditor", "/platform"],
  ...["/membermanagement", "/engagementanalytics"],
];

/** The headings that tell users of screen readers where they are. */
const titles = (page: Page) => page.getByRole("heading", { level: 1 }).filter({ visible: true });

for (const [name, addresses] of Object.entries({ places, posts, dashboards })) {
  test(`${name} can be read and used by everybody, and have one main heading`, async ({ page, signIn }) => {
    // The check of a screen takes some browsers several seconds.
    test.setTimeout(400_000);
    await signIn("alan");
    await openApp(page, "/");
    for (const address of addresses) {
      // The step bears the address, so a report tells on which screen the test stopped.
      await test.step(address, async () => {
        await navigate(page, address);
        // The screen's answers have to arrive and to be drawn.
        await page.waitForTimeout(500);
        // This waits until the count fits, and fails for a screen without a main heading as well
        // as for one with two.
        await expect(titles(page)).toHaveCount(1);
        await expectAccessible(page);
      });
    }
  });
}
