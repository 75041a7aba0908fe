/*
 * Compares what members typed with what the browser draws on the workbench page "texts": lists,
 * links, an embedded player, mentions, folded parts and pills that name a room. The tests sign in
 * as peter and find most samples by test id. In the first one the app's router is replaced by a
 * recorder, so that several links can be followed in turn while the page stays. The last one
 * redraws until a room's name has come from the service.
 */
import { expect, test } from "./harness.ts";

// One of the texts links to a room that the service does not show.
test.use({ expectedErrors: [/loops\/999/] });

test("what members write becomes lists, links, players and mentions, and never runs", async ({
  page,
  context,
  signIn,
  workbench,
}) => {
  // Set before the page opens, so that the player and the outside link get a local answer and need
  // no network.
  await context.route(/youtube|example\.com/, (route) => route.fulfill({ body: "outside" }));
  await signIn("peter");
  await workbench("texts");
  const part = (name: string) => page.getByTestId(name);

  await expect(part("list").locator("p")).toHaveText("Hello");
  await expect(part("list").getByRole("listitem")).toHaveText(["x", "y"]);
  await expect(part("links")).toHaveText("see www.example.com and a@example.com @ann.");
  await expect(part("links").getByRole("link", { name: "@ann" })).toHaveAttribute("href", "/profiles?alias=ann");
  expect((await part("film").locator("iframe").boundingBox())?.height).toBe(325);
  await expect(part("code").locator("code")).toHaveText("<b>x</b>");

  // The wait starts before the click, because a popup that opens before anyone waits for it would
  // be missed.
  const outside = page.waitForEvent("popup");
  await part("links").getByRole("link", { name: "www.example.com" }).click();
  const opened = await outside;
  await expect(opened).toHaveURL("http://www.example.com/");
  expect(await opened.evaluate(() => window.opener)).toBeNull();

  await page.evaluate(() => {
    const paths: string[] = [];
    Object.assign(window, { paths });
    Object.assign(ZELTO.appRouter, { navigate: (path: string) => paths.push(path) });
  });
  await part("pill").getByRole("link", { name: "my first post" }).click();
  await part("own").getByRole("link", { name: "in the room" }).click();
  await part("links").getByRole("link", { name: "@ann" }).press("Enter");
  await part("hostile").getByText("tap").click();
  // Four things were activated, but three paths are expected: the tap on the hostile sample must
  // lead nowhere.
  expect(await page.evaluate(() => (window as unknown as { paths: string[] }).paths)).toEqual([
    "/posts/123-my-first-post",
    "/loops/12/posts",
    "/profiles?alias=ann",
  ]);
  await expect(page).toHaveTitle("Home - Acme");

  const signature = part("elements").getByText("John");
  await expect(signature).toBeHidden();
  await part("elements").getByText("...").click();
  await expect(signature).toBeVisible();
});

test("members without a picture are told apart by initials and colour", async ({ page, signIn, workbench }) => {
  await signIn("peter");
  await workbench("texts");
  const jane = page.getByTitle("Jane Doe");
  await expect(jane).toHaveText("JD");
  await expect(jane).toHaveCSS("background-color", "rgb(22, 160, 134)");
  await expect(page.getByTitle("jane smith")).not.toHaveCSS("background-color", "rgb(22, 160, 134)");
  await expect(page.getByTitle("<b>x</b>")).toBeVisible();
});

test("a link to a room shows its name as soon as it is known", async ({ page, service, signIn, workbench }) => {
  await signIn("peter");
  await workbench("texts");
  const pills = page.getByTestId("pill").locator(".richPostLink");
  // Each round draws again and gives the name 100 ms, since its answer may come later than an
  // earlier drawing.
  await expect(async () => {
    await page.getByRole("button", { name: "Draw again" }).click();
    await expect(pills.nth(2)).toHaveText("Open house", { timeout: 100 });
  }).toPass();
  await expect(pills.nth(1)).toHaveText("Sales <North>");
  await expect(pills.nth(3)).toHaveText(/loops.999.posts$/);
  // However many rounds it took, each of the two rooms is asked for once, even 999, which is
  // refused. Sorting makes the order of the requests irrelevant.
  expect((await service.asked("/loops/")).sort()).toEqual(["/loops/20", "/loops/999"]);
  // A room that the member may not see causes no message.
  expect(await page.evaluate(() => ZELTO.y.id("errorMsg")?.style.display)).toBe("");
});
