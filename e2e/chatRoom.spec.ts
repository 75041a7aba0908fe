import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";

const dialog = (page: Page) => page.getByRole("dialog");
const header = (page: Page, room: string) => page.getByRole("banner").filter({ hasText: room });

async function choose(page: Page, item: string): Promise<void> {
  await header(page, "Lunch chat").getByRole("button", { name: "More options" }).click();
  await page.getByRole("menuitem", { name: item }).click();
}

test.beforeEach(async ({ signIn }) => signIn("ann"));

test.describe("a question", () => {
  test.use({ expectedErrors: [/500/] });

  test("stays until it is answered and done", async ({ page, workbench, service }) => {
    const changes = async () => (await service.log("/graphql")).filter(({ body }) => body.includes("DeleteRoom"));
    await workbench("chatRoom");
    await choose(page, "Delete chat room");
    await expect(dialog(page)).toHaveAccessibleName("Are you sure you want to delete this chat room?");
    await expectAccessible(page);
    for (const leave of [() => page.keyboard.press("Escape"), () => page.mouse.click(10, 700)]) {
      await leave();
      await expect(dialog(page)).toHaveCount(0);
      await choose(page, "Delete chat room");
    }

    const yes = page.getByRole("button", { name: "Yes" });
    await service.rule({ path: "/graphql", operation: "DeleteRoom", status: 500, json: {}, delay: 300 });
    await yes.dblclick();
    await expect(page.getByRole("alert")).toHaveText('Deleting of room "Lunch chat" has failed.');
    expect(await changes()).toHaveLength(1);
    await yes.click();
    await expect(dialog(page)).toHaveCount(0);
    expect(await changes()).toHaveLength(2);
  });
});

test("a dialog rises on a phone, fades in elsewhere, and keeps what was typed when the window changes", async ({
  page,
  workbench,
}) => {
  await workbench("chatRoom");
  for (const [width, property, other] of [
    [600, "transform", 1000],
    [1000, "opacity", 600],
  ] as const) {
    await page.setViewportSize({ width, height: 700 });
    await choose(page, "Rename chat room");
    await expect(dialog(page)).toHaveCSS("transition-property", property);
    await page.getByRole("textbox", { name: "Rename chat room" }).fill(`Lunch chat ${width}`);
    await page.setViewportSize({ width: other, height: 700 });
    await page.getByRole("button", { name: "Submit" }).click();
    await expect(dialog(page)).toHaveCount(0);
    await expect(header(page, `Lunch chat ${width}`)).toBeVisible();
  }
});

test("a late answer leaves a dialog alone that was opened since", async ({ page, workbench, service }) => {
  await workbench("chatRoom");
  await choose(page, "Rename chat room");
  await service.rule({ path: "/graphql", operation: "EditRoomName", hold: "rename" });
  await page.getByRole("textbox", { name: "Rename chat room" }).fill("Tea chat");
  await page.getByRole("button", { name: "Submit" }).click();
  await page.keyboard.press("Escape");
  await expect(dialog(page)).toHaveCount(0);
  await header(page, "Lunch chat").getByRole("button", { name: "Members 4" }).click();
  await service.release("rename");
  await expect(page.locator("header", { hasText: "Tea chat" })).toBeVisible();
  await page.waitForTimeout(400);
  await expect(dialog(page)).toHaveAccessibleName("Members");
});

test("the members of a small room are changed in a dialog, those of a large one have a page", async ({
  page,
  workbench,
}) => {
  await workbench("chatRoom");
  await page.evaluate(() => {
    const navigate = (path: string) => Object.assign(window, { path });
    Object.assign(ZELTO, { appRouter: { navigate } });
  });
  await header(page, "All hands").getByRole("button", { name: "Members 120" }).click();
  expect(await page.evaluate(() => (window as unknown as { path: string }).path)).toBe("/loops/29/members");

  await header(page, "Lunch chat").getByRole("button", { name: "Members 4" }).click();
  await expect(dialog(page)).toHaveAccessibleName("Members");
  const members = dialog(page).getByRole("listitem");
  await expect(members).toHaveCount(4);
  await page.getByRole("button", { name: "Remove Kim Forty" }).click();
  await expect(members).toHaveCount(3);

  await page.getByRole("button", { name: "+ Add Members" }).click();
  const picker = dialog(page).getByRole("combobox");
  await picker.fill("ann");
  // Ann is in the room.
  await expect(page.getByRole("option")).toHaveText(["Anna Berg", "Hannah Cole"]);
  await page.getByRole("option", { name: "Anna Berg" }).click();
  await page.getByRole("button", { name: "Add members" }).click();
  await expect(members.last()).toContainText("Anna Berg");
});

test("the subscription follows the service's answer", async ({ page, workbench, service }) => {
  await workbench("chatRoom");
  const button = header(page, "Lunch chat").getByRole("button", { name: "Subscribe" });
  await expect(button).toHaveAttribute("aria-pressed", "false");
  await service.rule({
    path: "/graphql",
    operation: "SubscribeRoomToNotifications",
    json: { errors: [{ message: "" }] },
  });
  await button.click();
  await expect.poll(async () => (await service.log("/graphql")).at(-1)?.body).toContain("SubscribeRoom");
  await expect(button).toHaveAttribute("aria-pressed", "false");
  await button.click();
  await expect(button).toHaveCSS("background-color", "rgb(0, 153, 102)");
  await button.click();
  await expect(button).toHaveAttribute("aria-pressed", "false");
});

test("people and groups are looked up for a chat", async ({ page, workbench, context }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  await workbench("chatRoom");
  const told = page.getByRole("list", { name: "told" }).getByRole("listitem");
  const [several, one, typed] = ["Several", "One", "Typed only"].map((name) => page.getByRole("combobox", { name }));
  if (!several || !one || !typed) return;

  await several.fill("ann");
  await expect(page.getByRole("option")).toHaveText(["Ann Lee", "Hannah Cole"]);
  await page.evaluate(() => navigator.clipboard.writeText("ANN\nDana"));
  await several.press("Control+V");
  await expect(told.last()).toHaveText("[user-12,unknown-Dana]");
  await several.fill("Carl");
  await several.press("Enter");
  await expect(told.last()).toHaveText("[user-12,unknown-Dana,unknown-Carl]");

  await typed.press("Control+V");
  await expect(typed).toHaveValue("");
  await expect(told).toHaveCount(2);

  await one.fill("kim");
  await page.getByRole("option", { name: "Kim Forty" }).click();
  await expect(told.last()).toHaveText("[user-40]");
  await one.pressSequentially("abc");
  await expect(one).toHaveValue("");
  await one.press("Backspace");
  await expect(told.last()).toHaveText("[]");
});
