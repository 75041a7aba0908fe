/*
 * Checks which room opens, what is loaded with it, and how subscriptions to a room and its folders
 * depend on each other. Most tests call the app's own objects in the page: openRecording first
 * replaces the room view's loadLoop, then openRoom starts rooms, and opened reads back the ids.
 * The last test uses the real view and its button.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, started, test } from "./harness.ts";

/** Notes the rooms that open, in place of the room view. */
async function openRecording(page: Page) {
  // The app has to be open first, as the replacement is made on its objects in the page. A reload
  // discards both the replacement and the list.
  await openApp(page, "/");
  await page.evaluate(() => {
    const opened: number[] = [];
    Object.assign(window, { opened });
    ZELTO.loopView.loadLoop = (room) => opened.push((room as { id: number }).id);
  });
}

const opened = (page: Page) => page.evaluate(() => (window as unknown as { opened: number[] }).opened);

/**
 * Several ids run in one call into the page, one straight after the other. The current room is set
 * before loading starts, so it is already in place when the answer arrives.
 */
const openRoom = (page: Page, ...ids: number[]) =>
  page.evaluate((rooms) => {
    for (const id of rooms) {
      ZELTO.appRouter.currentLoop = id;
      ZELTO.loops.loadLoop(id);
    }
  }, ids);

test("a room that opens brings its folders and administrators", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openRecording(page);
  // Emptied so that the three folders counted below must have come with the room.
  await page.evaluate(() => ZELTO.folders.reset());
  await openRoom(page, 12);
  await expect.poll(() => opened(page)).toEqual([12]);
  expect((await service.log("/loops/12")).map(({ method, address }) => `${method} ${address}`)).toEqual([
    "GET /loops/12",
  ]);
  const room = await page.evaluate(() => ({
    folders: ZELTO.folders.foldersViewableInLoop(12).length,
    administrators: [4, 5].map((id) => ZELTO.loops.isAdminOfCurrentLoop(id)),
    selected: ZELTO.loops.get(12).get("selected"),
  }));
  expect(room).toEqual({ folders: 3, administrators: [true, false], selected: true });
});

test("only the last of two rooms opens, however slow the first one is", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openRecording(page);
  await service.rule({ path: "/loops/12", hold: "room" });
  await openRoom(page, 12);
  // The first request has to be on its way before the second room is asked for, or there would be
  // no slow answer to overtake.
  await expect.poll(() => service.asked("/loops/12")).toHaveLength(1);
  await openRoom(page, 13);
  await expect.poll(() => opened(page)).toEqual([13]);
  await service.release("room");
  // That nothing happens cannot be awaited, so the late answer gets a fixed time to do harm.
  await page.waitForTimeout(200);
  expect(await opened(page)).toEqual([13]);
  await expect(toast(page)).toBeHidden();
});

test("a room is subscribed as long as all its folders are", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openRecording(page);
  await page.evaluate(() =>
    document.body.insertAdjacentHTML(
      "beforeend",
      `<i class="loop subLoop12"></i><i class="subFolder1201 subscribed"></i><i class="subFolder1202"></i>`,
    ),
  );
  const switchFolder = (id: number, on: 0 | 1) =>
    page.evaluate(([folder, state]) => ZELTO.folders.subscribeToFolder(folder, 12, state), [id, on] as const);
  const requests = async () =>
    (await service.questions())
      .filter(({ address }) => address.endsWith("/subscribed"))
      .map(({ method, address }) => `${method} ${address}`);
  const room = page.locator(".loop.subLoop12");

  // With 1201 already on, this completes the set, so the room itself becomes subscribed with a
  // request of its own.
  await switchFolder(1202, 1);
  await expect(room).toHaveClass(/subscribed/);
  // Both requests are sent at once, and either may arrive first.
  await expect
    .poll(async () => (await requests()).sort())
    .toEqual(["PUT /folders/1202/subscribed", "PUT /loops/12/subscribed"]);
  await page.reload();
  await started(page);
  // Folder 0 asks about the room itself.
  expect(await page.evaluate(() => ZELTO.folders.isSubscribed(0, 12))).toBe(1);

  await switchFolder(1201, 0);
  await expect.poll(async () => (await requests()).at(-1)).toBe("DELETE /folders/1201/subscribed");
  await page.reload();
  await started(page);
  // Just the folder is deleted, yet the room no longer counts as subscribed, while 1202 keeps its
  // state.
  expect(await page.evaluate(() => [0, 1201, 1202].map((id) => ZELTO.folders.isSubscribed(id, 12)))).toEqual([0, 0, 1]);
});

test("in a folder the subscribe button is for that folder", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const subscribe = page.locator("#inLoopSubHeader").getByRole("button", { name: "Subscribe" });
  // One of the two folders is not subscribed, so the room is not either.
  await expect(subscribe).not.toHaveClass(/subscribed/);
  await navigate(page, "/folders/1201/posts");
  await expect(subscribe).toHaveClass(/subscribed/);
  await subscribe.click();
  await expect(subscribe).not.toHaveClass(/subscribed/);
  await expect.poll(() => service.log("/folders/1201/subscribed")).toMatchObject([{ method: "DELETE" }]);
  await navigate(page, "/folders/1202/posts");
  await subscribe.click();
  await expect(subscribe).toHaveClass(/subscribed/);
});
