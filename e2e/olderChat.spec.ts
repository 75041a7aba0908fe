/*
 * The chat's dialogs for members and for attachments are opened here by actions sent to the page's
 * store, without going to a chat screen. For the members, openMembers first puts the list of room
 * 4 into the store and then opens the dialog. The tests show what an administrator may do there,
 * what is withheld from others, and how chosen files reach the service.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

/** No screen opens these dialogs: plug-ins do, through the store. */
const open = (page: Page, modalType: string, modalProps = {}) =>
  page.evaluate((dialog) => ZELTO.store.dispatch({ type: "OPEN_MODAL", ...dialog }), { modalType, modalProps });

/** Opens the dialog of members for chat room 4, with those whom the first page of the service's list has. */
async function openMembers(page: Page): Promise<void> {
  // Runs inside the page, because the headers for the request come from the app's own session
  // there.
  await page.evaluate(async () => {
    const { members } = await fetch("/members/4/chat.json", { headers: { yv: "4", ...ZELTO.y.getAuthHeaders() } }).then(
      (answer) => answer.json(),
    );
    ZELTO.store.dispatch({ type: "MEMBERS_LIST_LOADED", roomId: 4, members });
  });
  await open(page, "MEMBERS");
}

test("administrators of a chat see who is there, and remove members", async ({ page, service, signIn }) => {
  await signIn("ann");
  await openApp(page, "/");
  await openMembers(page);
  const dialog = page.getByRole("dialog");
  const rows = dialog.getByRole("listitem");
  const peter = rows.filter({ hasText: "Peter Plain" });
  await expect(rows).toHaveCount(24);
  await expect(rows.filter({ hasText: "Ann Lee" })).toContainText("Admin");
  await expect(peter).toContainText("Member");
  await expectAccessible(page);

  const dot = peter.locator(".profilePresenceIndicator");
  // The grey is checked first, so that the green below can only come from the event.
  await expect(dot).toHaveCSS("background-color", "rgb(162, 160, 160)");
  // "to" is the user whose window gets the event, and user_id the one who has come online: Ann is
  // told about Peter.
  await service.socket({ to: 12, event: "online_checkin", payload: { user_id: 5, room_ids: [4] } });
  await expect(dot).toHaveCSS("background-color", "rgb(39, 197, 39)");

  await service.rule({ path: "/members/5/chat/4.json", hold: "removal" });
  await peter.getByRole("button", { name: "Remove Peter Plain" }).click();
  // While the removal is held back, no row offers its button, so a second removal cannot begin
  // before the first is answered.
  await expect(dialog.getByRole("button", { name: /^Remove/ })).toHaveCount(0);
  await service.release("removal");
  await expect(peter).toHaveCount(0);
});

test("administrators of a chat add members", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, "/");
  await openMembers(page);
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "+ Add members" }).click();
  await dialog.getByRole("combobox").fill("rosa");
  await page.getByRole("option", { name: "Rosa Roem" }).click();
  // Without the exact match this name would also fit "+ Add members".
  await dialog.getByRole("button", { name: "Add members", exact: true }).click();
  // The search box goes when the dialog returns to its list, where the new member is then looked
  // for.
  await expect(dialog.getByRole("combobox")).toHaveCount(0);
  await expect(dialog.getByRole("listitem").filter({ hasText: "Rosa Roem" })).toHaveCount(1);
});

test("other members only look, and find their way to each other", async ({ page, signIn }) => {
  // The level "app" is not enough in a chat.
  await signIn("alan");
  await openApp(page, "/");
  await openMembers(page);
  const dialog = page.getByRole("dialog");
  // Makes sure that the list is drawn, as the check for missing buttons would pass on an empty
  // dialog too.
  await expect(dialog.getByRole("listitem")).toHaveCount(24);
  await expect(dialog.getByRole("button", { name: /Remove|Add/ })).toHaveCount(0);
  await dialog.getByText("John Doe").click();
  await expect(page).toHaveURL(/\/members\/7\//);
  // The dialog has to close with the move to the profile, or it would cover it.
  await expect(dialog).toHaveCount(0);
});

test("files are sent to a chat from their own dialog", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await open(page, "ATTACH", { roomId: 7 });
  const upload = page.getByRole("button", { name: "Upload" });
  await expect(page.getByText("Drag files here")).toBeVisible();
  // There is nothing to send yet, so the button is absent, not just disabled.
  await expect(upload).toHaveCount(0);
  // The files exist only in memory, each with its own name as its content.
  const text = (name: string) => ({ name, mimeType: "text/plain", buffer: Buffer.from(name) });
  await page
    .getByLabel("Add attachment")
    .last()
    .setInputFiles([text("a.txt"), text("b.txt")]);
  await expect(page.getByText("2 files")).toBeVisible();
  await upload.click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  // No chat was opened before, so the posts counted in the store are the two uploads.
  const posts = () => page.evaluate(() => ZELTO.store.getState().chatReducer.posts.length);
  await expect.poll(posts).toBe(2);
  const sent = await service.log("/atoms/7/chat.json");
  // Each file travels in a request of its own with a single part, not both in one.
  expect(sent.map(({ parts }) => parts)).toEqual([["atom"], ["atom"]]);
});
