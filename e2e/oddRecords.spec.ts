/*
 * One window travels through a long list of addresses while the service leaves values out of its
 * records. Rows left out, failed views and words such as "undefined" are gathered in faults along
 * the way. Each seed is a test of its own, and its number is in the title, so one seed can be
 * looked at alone.
 */
import { expect, navigate, openApp, test } from "./harness.ts";

const addresses = [
  ...["/", "/loops/12", "/loops/12/posts", "/loops/5/posts?tab=training", "/loops/15/posts?tab=ticketing"],
  ...["/loops/18/posts?tab=tasks", "/loops/31/posts", "/loops/12/members", "/archived/12", "/folders/102/posts"],
  ...[
    "/events/31/posts",
    "/tickets/15/posts",
    "/tasks/18/posts",
    "/notifications",
    "/subscribed",
    "/bookmarks/0/posts",
  ],
  ...["/notifications/1/member_settings/0", "/private_posts", "/posts", "/featured_posts", "/realtime", "/loops"],
  ...["/search?q=a", "/posts/123", "/posts/345", "/posts/350", "/posts/400", "/members/7/profiles", "/calendar"],
  ...["/tasks", "/training", "/mytraining", "/managees", "/trainingPermissions", "/rooms/21/chat", "/rooms"],
  ...["/rooms/12/edit", "/forms", "/forms/1/edit", "/menuEditor", "/platform", "/membermanagement"],
  ...["/engagementanalytics"],
];

/**
 * SEEDS is a count, not a seed: unset it gives 1, 2 and 3, and SEEDS=5 gives 1 to 5.
 */
const seeds = Array.from({ length: Number(process.env.SEEDS ?? 3) }, (_, index) => index + 1);

for (const seed of seeds) {
  test(`records with values missing hide no others, seed ${seed}`, async ({ page, service, signIn }) => {
    // The pauses alone take 43 times half a second, about 22 seconds for each seed.
    test.setTimeout(180_000);
    const faults: string[] = [];
    // Listens before the app opens, so that the first screen is covered too.
    page.on("console", (message) => {
      if (message.text().startsWith("A row was left out")) faults.push(`${page.url()}: ${message.text()}`);
    });
    await signIn("alan");
    await service.holes(seed);
    await openApp(page, "/");
    // The locator is evaluated anew at each use, so one serves all screens. Hidden messages do not
    // count.
    const failures = page.locator(".loadFailed").filter({ visible: true });
    for (const address of addresses) {
      await navigate(page, address);
      // The screen's answers have to arrive and to be drawn: an error on the way fails the journey.
      await page.waitForTimeout(500);
      for (const text of await failures.allTextContents()) faults.push(`${address}: ${text}`);
      const shown = await page.locator("body").innerText();
      // Takes the whole line around the word, to show where it stood. The word boundaries let
      // "Nancy" pass but not "NaN".
      for (const [text] of shown.matchAll(/.*\b(undefined|NaN|Invalid Date)\b.*/g)) faults.push(`${address}: ${text}`);
    }
    // Compared only at the end, so one run reports the faults of the whole journey.
    expect(faults).toEqual([]);
  });
}
