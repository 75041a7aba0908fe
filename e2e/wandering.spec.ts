/*
 * Moves through the app at random and checks that list, bar, pane, title and menu agree on where
 * the member is. Moves are drawn from a seed and can be repeated, while answers are delayed by
 * differing times so that they may arrive after the next move. The check runs inside the page and
 * returns a list of disagreements, which has to become empty once the page comes to rest. After
 * the random moves the test walks back through the history and checks each step.
 */
import type { Page } from "@playwright/test";
import { chance } from "./chance.ts";
import { expect, navigate, openApp, test } from "./harness.ts";

const addresses = [
  ...["/", "/loops/12/posts", "/loops/13/posts", "/loops/15/posts", "/loops/30/posts", "/loops/12/posts?tab=details"],
  ...["/folders/1201/posts", "/events/31/posts", "/loops/12/members", "/notifications", "/subscribed"],
  ...["/notifications/1/member_settings/0", "/bookmarks/0/posts", "/private_posts", "/posts", "/search?q=a"],
  ...["/posts/345", "/posts/350", "/members/7/profiles", "/tasks", "/rooms/21/chat", "/rooms", "/loops"],
];

/** Goes back, but never behind the page's first address, which alone has no state. */
const goBack = (page: Page) =>
  page.evaluate(() => {
    if (history.state) history.back();
  });

/** What list, bar, pane, title and menu say of the place, where they say something. */
const whereabouts = (page: Page) =>
  page.evaluate(() => {
    const textOf = (selector: string) => {
      const element = document.querySelector<HTMLElement>(selector);
      // A hidden element counts like a missing one: both give undefined. That is what the checks
      // for a place without a room expect.
      return element?.checkVisibility() ? element.textContent?.trim() : undefined;
    };
    /** Without the count of a search's results. */
    const listName = () =>
      textOf("#altSubHeader")
        ?.replace(textOf("#searchResultCnt") ?? "", "")
        .trim();
    const { lastRoute } = ZELTO.hooks;
    const { currentLoop: place } = ZELTO.appRouter;
    const isWide = document.getElementById("widePluginView")?.checkVisibility();
    // On these routes something stands beside the list that may have a title of its own, so the
    // document's title is not compared.
    const isBeside = ["viewPost", "memberProfile", "subscribeSettings", "notificationSettings"].includes(lastRoute);
    // Only places with a number above 0 are looked up as rooms. Others, like 0 for Home, leave the
    // name undefined and take the second branch below.
    const room = Number(place) > 0 ? ZELTO.loops.get(place)?.get("name") : undefined;
    // The pane is compared only while it is not inert. A missing pane passes as being in front, so
    // its absent heading is noted when a room is open.
    const isInfoInFront = !document.getElementById("infoView")?.inert;
    const marked = [...document.querySelectorAll("#navView [aria-current]")].map((entry) =>
      entry.getAttribute("title"),
    );
    const faults: string[] = [];
    // Notes a mismatch instead of throwing, so that one look reports every part that disagrees.
    const hold = (name: string, found: unknown, wanted: unknown) => {
      if (found !== wanted) faults.push(`${location.pathname} (${lastRoute}): ${name} says ${found}, not ${wanted}`);
    };
    // The wide view covers these parts, so there is nothing to compare.
    if (isWide) return faults;
    if (room) {
      hold("bar", textOf("#curLoopName"), room);
      if (isInfoInFront) hold("pane", textOf("#infoViewContent h2"), room);
      if (!isBeside) hold("title", document.title, `${room} - Acme`);
      // Rooms without an entry in the menu cannot be marked there. For room 12 the entry's key is
      // l12.
      if (ZELTO.store.getState().menu.links_info[`l${place}`]) hold("menu", marked[0], room);
    } else {
      hold("bar", textOf("#curLoopName"), undefined);
      if (isInfoInFront) hold("pane", textOf("#infoViewContent h2:not(#homepage h2, .settingsPane h2)"), undefined);
      if (!isBeside) hold("title", document.title, `${listName()} - Acme`);
      if (place === 0) hold("menu", marked[0], "Home");
    }
    return faults;
  });

test("list, pane, title and menu name the same place, wherever the member wanders", async ({ page, signIn }) => {
  const moves = Number(process.env.MOVES ?? 25);
  // Allows one second for each move on top of 30: the default of 25 moves gives 55,000
  // milliseconds.
  test.setTimeout(30_000 + moves * 1000);
  const seed = Number(process.env.SEED ?? 7);
  const random = chance(seed);
  // Delays draw from chance of their own: the number of answers differs, and the seed has to repeat the moves.
  const delays = chance(seed + 1);
  // With 23 addresses, a draw of 0.5 gives 11.5 and so the index 11, the member settings of a
  // notification.
  const some = <Item>(items: Item[]) => items[Math.floor(random() * items.length)] as Item;
  await signIn("peter");
  await openApp(page, "/");
  // Set after the app has opened, so the first load is not slowed. Waits of up to 300 milliseconds
  // let answers overtake each other.
  await page.route(/\/(loops|posts|folders|notifications|members|subscribed|views|bookmarks)\b/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, delays() * 300));
    // A request may be gone by the time its delay ends. Without the catch, that rejection would go
    // unhandled.
    await route.continue().catch(() => {});
  });
  // Late answers may still be on their way, so the parts get up to four seconds to agree.
  const settled = () => expect.poll(() => whereabouts(page), { timeout: 4000 }).toEqual([]);
  for (let move = 1; move <= moves; move += 1) {
    if (random() < 0.2) await goBack(page);
    else await navigate(page, some(addresses));
    // This pause may be shorter than the delay of an answer, so moves also happen while the last
    // place is still loading. Agreement is asked for after every fifth move.
    await page.waitForTimeout(delays() * 250);
    if (move % 5 === 0) await settled();
  }
  // Steps back as far as 15 entries. Once the first address is reached, goBack does nothing and
  // the check is merely repeated.
  for (let step = 0; step < 15; step += 1) {
    await goBack(page);
    await settled();
  }
});
