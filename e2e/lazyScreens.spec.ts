/*
 * Covers screens whose code is fetched as separate scripts, and what shows when such a script is
 * missing or throws. Four of the tests put a route in place before signing in, because a script or
 * start answer that has already been fetched can no longer be replaced. The last one needs no
 * session: it watches for the shell script on the sign-in page.
 */
import { expect, navigate, openApp, started, test } from "./harness.ts";

test.use({ expectedErrors: [/Crash|Failed to (load|fetch)/] });

test("a plug-in that opens the editor while the client starts gets it, once", async ({ page, signIn }) => {
  // The real answer is fetched and only its plug-in part is replaced, so the client still starts
  // with true data and runs one extra line.
  await page.route("**/views.json?load_inital_user_information=1", async (route) => {
    const answer = await (await route.fetch()).json();
    const init_code = "ZELTO.postEditView.loadEditorNew()";
    await route.fulfill({ json: { ...answer, plugins: { inject_code: "", init_code } } });
  });
  await signIn("peter");
  await openApp(page, "/");
  await expect(page.locator("#postEditTitle")).toBeVisible();
});

test("a screen whose code cannot be had says so in its place", async ({ page, signIn }) => {
  await page.route("**/trayBody*.js", (route) => route.abort());
  await signIn("peter");
  await openApp(page, "/");
  await page.evaluate(() => ZELTO.searchView.openTray());
  // The route goes on aborting the script after the press, so the notice cannot have gone because
  // the code arrived.
  await page.locator("#searchTray").getByRole("button", { name: "Reload" }).click();
  await started(page);
  await expect(page.locator("#searchTray .loadFailed")).toHaveCount(0);
});

test("a dashboard that fails while it is drawn offers to reload, and the rest works", async ({ page, signIn }) => {
  // The replacement loads without trouble and throws when it is called, so drawing fails here and
  // not fetching.
  await page.route("**/TaskDashboard*.js", (route) =>
    route.fulfill({
      contentType: "text/javascript",
      body: 'export default function Crashing() { throw new Error("Crash") }',
    }),
  );
  await signIn("peter");
  await openApp(page, "/tasks");
  await expect(page.locator("#wideScreenViewContent").getByRole("button", { name: "Reload" })).toBeVisible();
  await navigate(page, "/loops/15/posts");
  await expect(page.locator("#curLoopName")).toHaveText("Support desk");
});

test("another room is another chance for a chat that failed", async ({ page, signIn }) => {
  // One script serves both rooms and throws for 13 alone. A failure kept beyond the change of room
  // would leave the button where "Room 15" belongs.
  await page.route(/\/Chat-.*\.js/, (route) =>
    route.fulfill({
      contentType: "text/javascript",
      body: `export default function Chat({ roomId }) {
        if (roomId === 13) throw new Error("Crash");
        return "Room " + roomId;
      }`,
    }),
  );
  await signIn("peter");
  await openApp(page, "/rooms/13/chat");
  const pane = page.locator("#wideScreenViewContent");
  await expect(pane.getByRole("button", { name: "Reload" })).toBeVisible();
  await navigate(page, "/rooms/15/chat");
  await expect(pane).toHaveText("Room 15");
});

test("the signed-in client is there before somebody has signed in", async ({ page }) => {
  await page.goto("/");
  // The wait begins before the typing and is awaited after it, since an answer that came in
  // between would be missed.
  const code = page.waitForResponse(/shell-.*\.js/);
  await page.getByPlaceholder("Email or Username").fill("p");
  expect((await code).ok()).toBe(true);
});
