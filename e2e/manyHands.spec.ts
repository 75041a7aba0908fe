/*
 * Lets two members write in two windows each while saving requests go wrong at random, and checks
 * that no text is lost or published twice. Each step types a unique text and notes where it
 * belongs; the faults are then switched off, every window reopens its post and the chat so that
 * interrupted texts can be saved, and the service and the browsers' storage are searched for each
 * text. A map shared by the four windows links every text to its place. Both the writing and the
 * faults draw on seeded random sequences, so a seed repeats the choices, though not the exact
 * timing.
 */
import type { Page, Route } from "@playwright/test";
import { chance } from "./chance.ts";
import { expect, membersBrowser, navigate, openApp, started, test } from "./harness.ts";
import type { TestService } from "./service.ts";

test.use(membersBrowser);

type Random = () => number;
/**
 * The random number has to lie from 0 up to but not including 1. With four items, 0.6 gives
 * floor(2.4) = 2, the third item. An empty list would give undefined in spite of the cast.
 */
const oneOf = <Item>(random: Random, items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * Tested against method, path and body joined by blanks. The first half is tied to the start, so a
 * body that mentions a post does not match it, while the operation name may stand anywhere in the
 * body.
 */
const isSaving = /^(POST|PATCH) \/(posts|private_posts)\b|"operationName":"SendChatMessage"/;

/** A bad day of the service: answers are late, refused, lost or cut off, before or after it has done what was asked. */
async function spoil(route: Route, random: Random): Promise<void> {
  const request = route.request();
  // The delay also applies to requests that are then passed on unharmed, so answers can overtake
  // each other even without a fault.
  await wait(random() * 400);
  const asked = `${request.method()} ${new URL(request.url()).pathname} ${request.postData() ?? ""}`;
  // Reads are left intact, and about a third of the saving requests are spoiled. "refused" and
  // "gone" end before the service hears of the request; "lost" and "cut" come after it has acted,
  // which is where a careless retry would store a text twice.
  const fault = isSaving.test(asked) && random() < 0.35 ? oneOf(random, ["refused", "lost", "cut", "gone"]) : "none";
  if (fault === "none") return route.continue();
  if (fault === "refused") return route.fulfill({ status: 502, body: "<h1>Bad gateway</h1>" });
  if (fault === "gone") return route.abort();
  // This really sends the request, so whatever happens to the answer below, the service has
  // already done its work.
  const response = await route.fetch();
  const text = await response.text();
  const isCut = fault === "cut";
  // A cut answer claims success with half its body: of 15 characters the first 7 are left. A lost
  // one becomes a 502 without a body.
  return route.fulfill({ response, status: isCut ? 200 : 502, body: isCut ? text.slice(0, text.length / 2) : "" });
}

const box = (page: Page) => page.locator("#postView #replyInlineBox [contenteditable=true]");
const composer = (page: Page) => page.locator(".jodit-wysiwyg[aria-label=Message]");
const title = (page: Page) => page.locator("#postEditTitle");

type Place = "comment" | "post" | "message";

/**
 * Types a text where it belongs, and sends it or goes on without. `begin` gives the text, which counts from then on.
 */
const writing: Record<Place, (page: Page, begin: () => string, random: Random, post: number) => Promise<void>> = {
  async comment(page, begin, random, post) {
    await navigate(page, `/posts/${post}`);
    await box(page).press("End");
    // `begin` is called when the field has already taken a key press. A step that fails earlier
    // has therefore registered no text, and none is looked for.
    await page.keyboard.type(`${begin()} `);
    if (random() < 0.7) await page.locator("#postView #commentSave").click();
  },
  async post(page, begin, random) {
    await navigate(page, "/loops/2/posts");
    // The button closes a tray that a reload has brought back.
    if (await title(page).isVisible()) await page.locator("#postEditClose").click();
    // The new post has to get a fresh tray, so the old one must be gone before the button is
    // pressed.
    await title(page).waitFor({ state: "hidden" });
    await page.locator("#headerNewPost").click();
    await title(page).click();
    await title(page).fill(begin());
    if (random() < 0.7) await page.locator("#postSave").click();
    // The pause of up to two seconds lets the closing below fall before, during or after the
    // saving.
    await wait(random() * 2000);
    // While a post is being published, the page is covered, and this press waits.
    if (await title(page).isVisible()) await page.locator("#postEditClose").click({ timeout: 3000 });
  },
  async message(page, begin, random) {
    await navigate(page, "/rooms/21/chat");
    await composer(page).press("End");
    await page.keyboard.type(`${begin()} `);
    if (random() < 0.8) await page.keyboard.press("Enter");
  },
};

/** A window. Those of one member write about different posts, because a draft shows in every window. */
interface Hand {
  alias: string;
  page: Page;
  post: number;
  random: Random;
  faults: Random;
}

async function writeOn({ alias, page, post, random, faults }: Hand, steps: number, written: Map<string, string>) {
  const spoilAnswers = () =>
    page.route(/\/(posts|private_posts|graphql)\b/, (route) => spoil(route, faults).catch(() => {}));
  await spoilAnswers();
  for (let step = 1; step <= steps; step += 1) {
    // "comment" is listed twice and so gets half of the steps on average.
    const place = oneOf(random, ["comment", "comment", "post", "message"] as const);
    const begin = () => {
      // The closing x keeps one text from being part of another: "ann345x1x" does not occur in
      // "ann345x12x", though "ann345x1" would.
      const text = `${alias}${post}x${step}x`;
      // The value has to be spelled like the keys that `stored` builds, such as "comment 345",
      // because `misplaced` compares the two as strings.
      written.set(text, place === "comment" ? `comment ${post}` : place);
      return text;
    };
    // The cover that shows while something is published also keeps the keys from the page.
    const isFree = page.locator("#modalBlackout").waitFor({ state: "hidden", timeout: 60_000 });
    // A step may fail halfway, for instance when a click times out. The text stays in `written` if
    // it was begun, so it still has to turn up somewhere at the end.
    await isFree.then(() => writing[place](page, begin, random, post)).catch(() => {});
    await wait(random() * 1500);
    if (random() < 0.2) {
      // The browser's tools would hold back what the old page sends last until long after the new page is there.
      await page.unrouteAll({ behavior: "wait" });
      await page.reload();
      await started(page);
      // The faults return after the page has started, so the requests of the start itself are not
      // spoiled.
      await spoilAnswers();
    }
  }
}

interface PostRecord {
  title: string;
  comments: { status: string; content: { body: string } }[];
}

/** Everything that somebody can read, and what only its author has: each text with its place. */
async function stored(service: TestService, reader: string, posts: number[]): Promise<Map<string, string>> {
  const read = async (path: string) => {
    const { answer } = (await service.as(reader, "GET", path)) as { answer: { posts: PostRecord[] } };
    return answer.posts;
  };
  const places = new Map<string, string>();
  const add = (place: string, texts: string[]) => places.set(place, texts.join("\n"));
  for (const post of posts) {
    const comments = (await read(`/posts/${post}`))[0]?.comments ?? [];
    const textsOf = (status: string) => comments.filter((one) => one.status === status).map((one) => one.content.body);
    add(`comment ${post}`, textsOf("visible"));
    add(`draft ${post}`, textsOf("draft"));
  }
  const titles = (list: PostRecord[]) => list.map((one) => one.title);
  add("post", titles(await read("/loops/2/posts?limit=200")));
  // Both "drafts" and "draft 345" begin with "draft", and `misplaced` relies on that to recognise
  // places where a text is still waiting.
  add("drafts", titles(await read("/posts?status=draft&limit=200")));
  add("message", [JSON.stringify(await read("/posts/21/chat?limit=100"))]);
  return places;
}

/**
 * Splitting gives one piece more than there are matches: "a-b-a" split by "a" has three pieces, so
 * the count is 2.
 */
const countOf = (text: string, within = "") => within.split(text).length - 1;

test("what two members write in two windows each stands once, where it was written", async ({ elsewhere, service }) => {
  const steps = Number(process.env.STEPS ?? 3);
  // Three steps, the default, allow 90 + 3 × 10 = 120 seconds.
  test.setTimeout(90_000 + steps * 10_000);
  const seed = Number(process.env.SEED ?? 7);
  const posts = [345, 346];
  const written = new Map<string, string>();
  const hands: Hand[] = [];
  for (const alias of ["peter", "ann"]) {
    const first = await elsewhere(alias);
    const context = first.context();
    context.setDefaultTimeout(15_000);
    for (const [index, post] of posts.entries()) {
      // Each window has one sequence for its writing and one for its faults, so the number of
      // requests does not shift what is typed. With seed 7 the first window gets 7001 and 7005,
      // the second 7078 and 7082.
      const [random, faults] = [1, 5].map((part) => chance(seed * 1000 + hands.length * 77 + part)) as [Random, Random];
      // Both windows of a member belong to one browser context and so share localStorage. The
      // resulting order, two hands for peter and then two for ann, is what `misplaced` counts on
      // when it slices.
      hands.push({ alias, post, random, faults, page: index === 0 ? first : await context.newPage() });
    }
  }
  await Promise.all(hands.map(({ page, post }) => openApp(page, `/posts/${post}`)));
  await Promise.all(hands.map((hand) => writeOn(hand, steps, written)));
  await Promise.all(
    hands.map(async ({ page, post }) => {
      // Waiting for the running handlers keeps a late fault from spoiling the final saving.
      await page.unrouteAll({ behavior: "wait" });
      // Texts that a reload interrupted are saved when their place is opened again.
      await navigate(page, `/posts/${post}`);
      await page.waitForFunction(() => ZELTO.postView?.fetched);
      await expect(box(page)).toBeVisible({ timeout: 15_000 });
      await navigate(page, "/rooms/21/chat");
      await expect(composer(page)).toBeVisible({ timeout: 15_000 });
    }),
  );

  /** Texts that are missing, doubled, or in a wrong place. */
  const misplaced = async () => {
    const found: string[] = [];
    const kept = await Promise.all(
      hands.map(({ page }) => page.evaluate(() => JSON.stringify([sessionStorage, localStorage]))),
    );
    for (const [index, alias] of ["peter", "ann"].entries()) {
      const own = await stored(service, alias, posts);
      // Reading as the other member shows what is really published; a draft that leaked to
      // somebody else would be counted here as well.
      const others = await stored(service, alias === "ann" ? "peter" : "ann", posts);
      const waiting = kept.slice(index * 2, index * 2 + 2).join("\n");
      for (const [text, place] of written) {
        if (!text.startsWith(alias)) continue;
        const counts = [...others].flatMap(([where, texts]) =>
          countOf(text, texts) ? [`${where} ${countOf(text, texts)}`] : [],
        );
        const waits = [...own, ["window", waiting] as const].flatMap(([where, texts]) =>
          /^(draft|window)/.test(where) && countOf(text, texts) ? [where] : [],
        );
        // A text is right in two cases: the other member cannot read it and it waits as a draft or
        // in a window, or it is read once in its own place and waits nowhere. For a comment on 345
        // the counts must be exactly "comment 345 1"; "comment 345 2" means it was saved twice.
        const isRight = counts.length === 0 ? waits.length > 0 : counts.join() === `${place} 1` && waits.length === 0;
        if (!isRight) found.push(`${text} of ${place}: read in "${counts}", waits in "${waits}"`);
      }
    }
    return found;
  };
  // Drafts may still be on their way to the service, so the check is repeated. Comparing with an
  // empty list makes a failure print the offending texts.
  await expect.poll(misplaced, { timeout: 45_000, intervals: [2000] }).toEqual([]);
  for (const { page, post, alias } of hands) {
    await navigate(page, `/posts/${post}`);
    const other = alias === "ann" ? "peter" : "ann";
    const published = (await stored(service, alias, [post])).get(`comment ${post}`) ?? "";
    const texts = [...written.keys()].filter((text) => text.startsWith(other) && published.includes(text));
    // The service may hold a comment once while the page draws it twice, so the other member's
    // comments are also counted on the screen.
    for (const text of texts) await expect(page.locator(".commentMain", { hasText: text })).toHaveCount(1);
  }
});
