/*
 * Plays through the invitation screen in a browser, from who sees its button to what is posted and
 * what stands behind the screen afterwards. The locators at the top are looked up when they are
 * used, so they stay valid when the screen is drawn again. A test sets a `service` rule before it
 * acts, since the rule has to be there before the request that it holds or fails. Results are read
 * from the page, where `data-outcome` tells how an address was judged, and from the service's log
 * or outbox.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const button = (page: Page) => page.locator("#invitePplButton");
const addresses = (page: Page) => page.locator(".inviteEmailAdd");
const row = (page: Page, index: number) => page.locator(".inviteRow").nth(index);
const targets = (page: Page) => page.locator("#inviteTargets");
const send = (page: Page) => page.getByRole("button", { name: "Send invitations", exact: true });
/**
 * Reads the attributes once and does not wait, unlike `expect` on a locator, so callers put it
 * into `expect.poll`. The order is that of the rows, with null for a row that has no outcome.
 */
const outcomes = (page: Page) =>
  page.locator(".inviteRow").evaluateAll((rows) => rows.map((each) => each.getAttribute("data-outcome")));

/**
 * The text is awaited before Escape, which would otherwise go to whatever is open at that moment.
 * Waiting for the end of the message keeps it from covering what is clicked next.
 */
async function closeThanks(page: Page): Promise<void> {
  await expect(page.locator("#newModalMsg")).toContainText("on their way");
  await page.keyboard.press("Escape");
  await expect(page.locator("#newModalMsg")).toBeHidden();
}

/**
 * Waits until the first field has the focus, because callers may go on with `page.keyboard`, which
 * types into whatever is focused.
 */
async function openInvitations(page: Page): Promise<void> {
  await openApp(page, "/");
  await button(page).click();
  await expect(addresses(page).first()).toBeFocused();
}

/**
 * Imitates a paste without the clipboard. It writes to the focused element, so the caller focuses
 * an address field first. Setting `value` from a script fires no event, hence the input event that
 * follows it.
 */
async function paste(page: Page, text: string): Promise<void> {
  await page.evaluate((value) => {
    const input = document.activeElement as HTMLInputElement;
    input.value = value;
    input.dispatchEvent(new InputEvent("input", { bubbles: true, inputType: "insertFromPaste" }));
  }, text);
}

test("only who administers something invites people, and only where the organisation wants it", async ({
  page,
  service,
  signIn,
}) => {
  await service.settings({ invite_tool_active: 0 });
  await signIn("tina");
  await openApp(page, "/");
  // `toHaveCount(0)` is also true of a page that is not drawn yet, so the avatar has to be there
  // before the missing button means anything.
  await expect(page.locator("#headerAvatar")).toBeVisible();
  await expect(button(page)).toHaveCount(0);
  await service.settings("invite");
  await signIn("peter");
  await openApp(page, "/");
  await expect(page.locator("#headerAvatar")).toBeVisible();
  await expect(button(page)).toHaveCount(0);
  await signIn("rosa");
  await openApp(page, "/");
  await expect(button(page)).toBeVisible();
});

test("people are invited to rooms, by e-mail and by phone", async ({ page, service, signIn, expectedErrors }) => {
  await signIn("tina");
  await openInvitations(page);
  await expect(addresses(page)).toHaveCount(5);
  // Playwright counts a fully transparent element as visible, so the opacity itself is compared,
  // here and once the first address has turned out to be free.
  await expect(targets(page)).toHaveCSS("opacity", "0");

  // A comma ends an address, and is not typed.
  await page.keyboard.type("ingrid@new.test,");
  await expect(addresses(page).nth(1)).toBeFocused();
  await expect(addresses(page).first()).toHaveValue("ingrid@new.test");
  await expect(row(page, 0)).toHaveAttribute("data-outcome", "free");
  await expect(targets(page)).toHaveCSS("opacity", "1");
  await page.keyboard.type("peter@acme.test");
  await expect(toast(page)).toContainText("peter@acme.test already belongs to a member.");
  await expect(row(page, 1)).toHaveAttribute("data-outcome", "taken");
  await expectAccessible(page);
  await addresses(page).nth(3).click();
  await expect(row(page, 3)).toHaveAttribute("data-outcome", "unknown");

  await send(page).click();
  await expect(toast(page)).toContainText("Please select at least one room or group.");
  await addresses(page).nth(2).fill("+4722334455");
  await expect(row(page, 2)).toHaveAttribute("data-outcome", "free");
  await send(page).click();
  // No room is chosen yet either, so a phone number without a name is reported ahead of the
  // missing target.
  await expect(toast(page)).toContainText("Please enter a name for every phone number.");
  await row(page, 2).getByPlaceholder("First name").fill("Tomás");
  await row(page, 0).getByLabel("Add As Room Owner").check();
  await targets(page).getByLabel("Support desk").check();
  await expect(page.getByText("1 room selected")).toBeVisible();

  expectedErrors.push(/500/);
  await service.rule({ path: "/send_invites.json", status: 500, json: { error: "The post office is closed." } });
  await send(page).click();
  await expect(toast(page)).toContainText("The post office is closed.");
  await expect(addresses(page).first()).toHaveValue("ingrid@new.test");

  await send(page).click();
  await expect(page.locator("#newModalMsgText > div")).toHaveText([
    "Your invitations are on their way!",
    "Your colleagues will receive them shortly.",
  ]);
  await expect(page.locator("#widePluginView")).toBeHidden();
  const sent = (await service.log("/send_invites")).at(-1);
  // Compared as text, so the order of the keys counts too. The lists about people run parallel:
  // row 1 was taken and is left out, which makes the phone number of row 2 the second entry in
  // each, with `owners` 1 for the first address and 0 for the phone.
  expect(sent?.body).toBe(
    JSON.stringify({
      loops: ["15"],
      emails: ["ingrid@new.test", "+4722334455"],
      first_names: ["", "Tomás"],
      last_names: ["", ""],
      groups: [],
      owners: [1, 0],
      team_admins: [0, 0],
    }),
  );
});

test("each address of a pasted list is looked up and invited to groups", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openInvitations(page);
  await addresses(page).nth(1).fill("kept@x.test");
  await addresses(page).first().focus();
  await service.rule({ path: "/members.json", query: "a%40x.test", hold: "first" });
  // Row 1 is filled already, so the three addresses go to rows 0, 2 and 3, and the focus to row 4.
  // The name and the angle brackets around the first address are dropped.
  await paste(page, "Ann <a@x.test>; peter@acme.test; c@x.test");
  await expect(addresses(page).nth(4)).toBeFocused();
  const values = () => addresses(page).evaluateAll((all) => all.map((each) => (each as HTMLInputElement).value));
  expect(await values()).toEqual(["a@x.test", "kept@x.test", "peter@acme.test", "c@x.test", ""]);
  // The look-up for row 0 was held back while the others could be answered, and its late answer
  // still has to reach its own row.
  await service.release("first");
  await expect.poll(async () => (await outcomes(page)).slice(0, 4)).toEqual(["free", "free", "taken", "free"]);

  await row(page, 0).getByLabel("Add As Room Owner").check();
  await page.getByRole("button", { name: "Groups" }).click();
  await expect(row(page, 0).getByLabel("Add As Room Owner")).toBeDisabled();
  await targets(page).getByRole("checkbox", { name: "R&D" }).check();
  await send(page).click();
  await expect(page.locator("#newModalMsg")).toContainText("on their way");
  const sent = JSON.parse((await service.log("/send_invites")).at(-1)?.body ?? "{}");
  // The owner's tick set before the switch to groups does not count any more, so `owners` is all
  // zeros. The taken address is missing, which leaves three entries.
  expect(sent).toMatchObject({
    loops: [],
    groups: ["3"],
    owners: [0, 0, 0],
    emails: ["a@x.test", "kept@x.test", "c@x.test"],
  });
});

test("who was disabled can come back", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openInvitations(page);
  await page.keyboard.type("dora@acme.test");
  await expect(page.locator("#confirmMsg")).toContainText("dora@acme.test");
  await expect(addresses(page).first()).toHaveValue("");
  await page.getByRole("button", { name: "Reactivate" }).click();
  await expect(toast(page)).toContainText("The member has been reactivated.");
  const { answer } = (await service.as("alan", "GET", "/members.json?email=dora@acme.test")) as never as {
    answer: { members: { status: string } };
  };
  expect(answer.members.status).toBe("active");
});

test("what is still on its way leaves a fresh screen alone", async ({ page, service, signIn }) => {
  await signIn("tina");
  await openInvitations(page);
  await service.rule({ path: "/members.json", hold: "look-up" });
  await addresses(page).first().fill("<ann@x.test>");
  // The request has to be out before the next press, or there would be no late answer to test. Its
  // query also shows that the angle brackets are gone.
  await expect.poll(() => service.asked("/members.json")).toEqual(["/members.json?email=ann%40x.test"]);
  await button(page).click();
  await service.release("look-up");
  await addresses(page).first().fill("bob@x.test");
  await expect(row(page, 0)).toHaveAttribute("data-outcome", "free");
  expect(await service.asked("/members.json")).toHaveLength(2);

  await targets(page).getByLabel("Support desk").check();
  await service.rule({ path: "/send_invites.json", hold: "invitations" });
  await send(page).click();
  await expect.poll(() => service.asked("/send_invites.json")).toHaveLength(1);
  await button(page).click();
  await addresses(page).first().fill("cid@x.test");
  await service.release("invitations");
  await expect(page.locator("#newModalMsg")).toContainText("on their way");
  // Sending normally closes the screen, but this answer belongs to the former one, so the new one
  // stays open and keeps its address.
  expect(await page.evaluate(() => ZELTO.wideScreenView.visible)).toBe(1);
  await expect(addresses(page).first()).toHaveValue("cid@x.test");
});

// Each pair becomes a test of its own: an address to start from, and a selector for something that
// is seen there. `>>` chains selectors, the part after it being searched inside the part before.
for (const [address, screen] of [
  ["/rooms/4/chat", "#wideScreenViewContent [contenteditable=true]"],
  ["/tasks", "#wideScreenViewContent [role=tab] >> nth=0"],
  ["/membermanagement", "#userDetailsIframe"],
  ["/engagementanalytics", "#wideScreenViewContent >> text=Engagement Analytics"],
  ["/posts/345", "#postView >> text=Orders stand at 4.2 million"],
  ["/members/5/profiles", "#postView >> text=Milling operator"],
] as const) {
  test(`whoever invites from ${address} finds it again`, async ({ page, signIn }) => {
    await signIn("alan");
    await openApp(page, address);
    await expect(page.locator(screen)).toBeVisible();
    await button(page).click();
    // A second press opens a fresh screen, and does not forget what it covers.
    await button(page).click();
    await addresses(page).first().fill("ingrid@new.test");
    await targets(page).getByRole("checkbox").first().check();
    await send(page).click();
    await closeThanks(page);
    await expect(page.locator(screen)).toBeVisible();
    await expect(page.locator("#invitePage")).toBeHidden();
    await expect(page).toHaveURL(address);
  });
}

test("what opens after the invitations begins at its top", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 600 });
  await signIn("alan");
  await openInvitations(page);
  await addresses(page).first().fill("ingrid@new.test");
  await targets(page).getByRole("checkbox").last().check();
  // Makes sure that the pane has really scrolled down to the last checkbox. Without that, the
  // button in view at the end would prove nothing.
  await expect.poll(() => page.locator("#widePluginView").evaluate((pane) => pane.scrollTop)).toBeGreaterThan(0);
  await navigate(page, "/calendar");
  await expect(page.locator("#widePluginView").getByRole("button", { name: "Previous Week" })).toBeInViewport();
});

test("nobody is invited twice", async ({ page, service, signIn }) => {
  await signIn("tina");
  await openApp(page, "/membermanagement");
  await page.getByRole("button", { name: "Invite", exact: true }).click();
  await addresses(page).nth(0).fill("ingrid@new.test");
  await addresses(page).nth(1).fill("Ingrid@new.test");
  await expect.poll(async () => (await outcomes(page)).slice(0, 2)).toEqual(["free", "free"]);
  await targets(page).getByLabel("Support desk").check();
  await send(page).click();
  await closeThanks(page);
  await send(page).click();
  await expect.poll(async () => (await outcomes(page)).slice(0, 2)).toEqual(["taken", "taken"]);
  // Two rows were sent twice, yet there is one invitation: addresses that differ in the case of a
  // letter count as one, and the second sending finds both taken.
  expect((await service.outbox()).filter(({ kind }) => kind === "invitation")).toHaveLength(1);
});
