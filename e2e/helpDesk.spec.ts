/*
 * Checks the figures of a help desk, the address that a folder answers from, and the list of
 * blocked senders. Locators are built from accessible names and looked up anew at each use, so
 * they still work after a redraw. For failures, a test announces the error, sets a rule with
 * status 500 just before the request, and then tries once more. It counts on the rule being spent
 * by then, or replaces it with another.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

/**
 * Without exact, a name would also match as part of a longer one, and in any case of letters.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const table = (page: Page, name: string) => page.getByRole("table", { name });
const tiles = (page: Page) => page.locator(".ticketing-tile");
const rowsOf = (page: Page, name: string) => table(page, name).locator("tbody tr");
const dialog = (page: Page) => page.getByRole("dialog");

test.describe("how a room's help desk is doing", () => {
  const figures = "/room_dashboard/15/tickets.json";
  // The whole address as the service records it, so the query has to be passed in already encoded,
  // such as In%20Review.
  const searched = (query: string) => `/tickets/15/posts?type=search_tickets&${query}&limit=30&offset=0`;

  test("each figure opens its tickets beside it", async ({ page, service, signIn }) => {
    const lists = () => service.asked("/tickets/15/posts");
    await signIn("tina");
    await openApp(page, "/loops/15/posts");
    // Text content runs figure and label together without a space, hence "18Open tickets". The
    // array also fixes the number of tiles: one for all time, four for a span of days.
    await expect(tiles(page)).toHaveText(["18Open tickets"]);
    await expect(button(page, "All time")).toHaveAttribute("aria-pressed", "true");
    await expectAccessible(page);

    await button(page, "Last 7 days").click();
    await expect(tiles(page)).toHaveText([
      "6Tickets opened",
      "4Tickets closed",
      "1h, 2mAverage time to first response",
      "1d, 0h, 0mAverage time to close",
    ]);
    await rowsOf(page, "Status").filter({ hasText: "Tickets Closed" }).click();
    // Polled, and with toContain, because the list of posts may have been asked for before for
    // other reasons.
    await expect.poll(lists).toContain(searched("days_back=7&filter=status&value=Closed"));
    // The list has to agree with the tile above, which counts 4 closed tickets.
    await expect(page.locator("#postListView .postListItem")).toHaveCount(4);
    await expect(page.locator("#curLoopFolder option:checked")).toHaveText("All folders");
    await expect(tiles(page)).toHaveCount(4);

    await button(page, "All time").click();
    // The row before was clicked anywhere; here its button is used from the keyboard, and has to
    // lead to the same kind of search.
    await rowsOf(page, "Status").filter({ hasText: "In Review" }).getByRole("button").press("Enter");
    await expect.poll(lists).toContain(searched("days_back=all&filter=status&value=In%20Review"));
    // Three choices, three requests in this order: going back to all time asks again instead of
    // reusing the first answer.
    expect(await service.asked(figures)).toEqual(["all", 7, "all"].map((days) => `${figures}?days_back=${days}`));
  });

  test("responders come ten at a time", async ({ page, signIn }) => {
    await signIn("tina");
    await openApp(page, "/loops/15/posts");
    const responders = rowsOf(page, "Responders");
    await expect(responders).toHaveCount(10);
    const names = () => responders.getByRole("button").evaluateAll((all) => all.map((each) => each.textContent));
    expect(await names()).toEqual(expect.arrayContaining(["Unassigned", expect.stringMatching(/\S {2}\(@\w+\)$/)]));
    await button(page, "Next page").click();
    // Twelve responders in all, so the second page holds 12 - 10 = 2 and is the last.
    await expect(responders).toHaveCount(2);
    await expect(button(page, "Next page")).toBeDisabled();
  });

  test("figures that could not be had are asked for again", async ({ page, service, signIn, expectedErrors }) => {
    expectedErrors.push(/500/);
    await signIn("tina");
    // Set before the app opens, because the figures are asked for on opening.
    await service.rule({ path: figures, status: 500 });
    await openApp(page, "/loops/15/posts");
    await expect(page.locator(".ticketing").getByRole("alert")).toContainText("Something went wrong");
    // The failure is told where the figures would stand, and not a second time as a passing
    // message.
    await expect(toast(page)).toBeHidden();
    // In a room without tickets the sums are null.
    const nothing = { days_back: 7, closed_tickets: null, ticket_status_map: null, tickets_per_assignee: [null] };
    // Opened tickets are missing from this answer altogether and closed ones are null; both have
    // to show as 0. The single null among the assignees must not break the table.
    await service.rule({ path: figures, json: { ticket_dashboard: nothing } });
    await button(page, "Last 7 days").click();
    await expect(tiles(page)).toContainText(["0Tickets opened", "0Tickets closed", "0h, 0m", "0h, 0m"]);
    await expect(rowsOf(page, "Status")).toHaveCount(0);
    // With nothing to page through the button is gone, whereas on a last page it is there but
    // disabled.
    await expect(button(page, "Next page")).toHaveCount(0);
  });
});

test("an organisation names its own address for tickets", async ({
  page,
  context,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/500/);
  // Reading the clipboard from the page needs this permission; without it readText is refused.
  await context.grantPermissions(["clipboard-read"]);
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  const open = async () => {
    await openApp(page, "/loops/15/posts?tab=details");
    await page.locator(".replyToFolder").first().click();
  };
  const field = dialog(page).getByLabel("Email address");
  await signIn("tina");
  await open();
  await field.fill("help@org.com");
  await service.rule({ path: "/loops/15/folders/*", status: 500 });
  await button(page, "Submit").click();
  await expect(dialog(page).getByRole("alert")).toBeVisible();
  // A failed save keeps the dialog and the typed address, so that Enter alone can send it again.
  await expect(field).toHaveValue("help@org.com");
  await field.press("Enter");
  await expect(toast(page)).toHaveText("Saved");
  await expect(dialog(page)).toBeHidden();

  await page.locator(".replyToFolder").first().click();
  await expect(field).toHaveValue("help@org.com");
  await button(page, "Copy address").click();
  await expect(toast(page)).toHaveText("Copied to clipboard");
  // Whoever may edit the address copies the folder's own one, not the address just saved. The
  // toast comes first, so one reading is enough.
  expect(await copied()).toMatch(/^folder-\d+@in\.acme\.test$/);

  await signIn("peter");
  await open();
  await expect(dialog(page)).toContainText("help@org.com");
  await expect(field).toHaveCount(0);
  await button(page, "Copy address").click();
  // Another member sees the saved address as text and copies that one. The clipboard still holds
  // the folder's address from before, so the test polls until it is replaced.
  await expect.poll(copied).toBe("help@org.com");
});

test("senders are kept out, and let in again", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/500/);
  const field = page.getByPlaceholder("Enter email or domain to blacklist");
  const entries = page.locator(".blacklist li");
  const add = button(page, "Submit");
  const added = () => service.asked("/add/1/blacklist.json");
  const openBlacklist = async () => {
    await openApp(page, "/membermanagement");
    await button(page, "Inbound Help Desk Blacklist").click();
  };
  await signIn("alan");
  await openBlacklist();
  await expect(entries).toHaveText(["ads@x.test", "@spam.test"]);
  // For both texts the button to submit stays away and Enter sends nothing, as the empty list of
  // requests shows. The valid address below brings the button back.
  for (const text of [" a@b.co", "a@b.info"]) {
    await field.fill(text);
    await field.press("Enter");
    await expect(add).toHaveCount(0);
  }
  expect(await added()).toEqual([]);

  await field.fill("spam@ex.com");
  await expectAccessible(page);
  await service.rule({ path: "/add/1/blacklist*", status: 500 });
  await add.click();
  await expect(toast(page)).toContainText("Something went wrong");
  await expect(field).toHaveValue("spam@ex.com");
  await field.press("Enter");
  // The new entry goes to the top. It appears after the second try, as the first one failed and
  // left the field as it was.
  await expect(entries).toHaveText(["spam@ex.com", "ads@x.test", "@spam.test"]);
  await expect(field).toHaveValue("");
  await expect(add).toHaveCount(0);

  // Opened anew, so the entry to be removed has to come from what was stored, and not from what
  // the page had just added.
  await openBlacklist();
  await button(page, "Remove spam@ex.com").click();
  await expect(entries).toHaveText(["ads@x.test", "@spam.test"]);
});
