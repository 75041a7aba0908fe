/*
 * Checks the policy tab of a room as its administrator sees it: the progress of each member, the
 * filter and search, the private post to a member, and the report by mail. The helpers all start
 * from the tab or the page and are looked up anew at each use, so they survive the list being
 * drawn again. What the tab asks of the service is compared through the two addresses below, one
 * for the list and one for a member's details. Several tests hold an answer back to see what
 * happens to presses, or to the tab, meanwhile.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const tab = (page: Page) => page.locator("#component-learning");
const rows = (page: Page) => tab(page).locator(".s-listing > li");
/**
 * The name may be any part of the row's text, so "Peter" finds "Peter Plain". It must fit one row
 * only, as Playwright refuses to click when several match.
 */
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });
const details = (page: Page, name: string) => row(page, name).getByRole("button", { name: "Details" });
const button = (page: Page, name: string) => tab(page).getByRole("button", { name, exact: true });
const search = (page: Page) => tab(page).getByRole("textbox", { name: "Search" });
const clear = (page: Page) => page.locator("#clear-search-filter");

const ofRoom = "/loops/10/policies.json";
const ofMember = "/members/10/policies.json";

async function openPolicies(page: Page): Promise<void> {
  await openApp(page, "/loops/10/posts?tab=policy");
  // The six rows show that the first answer is in. Tests that count requests or hold answers
  // depend on starting after it.
  await expect(rows(page)).toHaveCount(6);
}

test.beforeEach(({ signIn }) => signIn("alan"));

test("an administrator sees who has accepted which policy", async ({ page, service }) => {
  await openPolicies(page);
  // Given a list, the check wants exactly these two counters in this order. The pattern lets any
  // space, or none, stand between number and label.
  await expect(tab(page).locator(".training-count")).toHaveText([/4\s*Policies/, /6\s*Members/]);
  const peter = row(page, "Peter Plain");
  await expect(peter.getByRole("progressbar")).toHaveAttribute("aria-valuenow", "75");
  await expect(peter).toContainText("3 of 4 policies accepted (75%)");
  await expectAccessible(page);

  await details(page, "Peter").click();
  await expect(peter.locator("[data-completed=true]")).toHaveCount(3);
  await details(page, "Ann Lee").click();
  // Without a value the selector counts accepted and open policies alike, hence 4. Opening Ann's
  // details has closed Peter's, so only one member is open at a time.
  await expect(row(page, "Ann Lee").locator("[data-completed]")).toHaveCount(4);
  await expect(peter.locator("[data-completed]")).toHaveCount(0);
  await details(page, "Ann Lee").click();
  // Peter is 5 and Ann 12. Each of the three presses asks the service, also the second one on Ann,
  // so earlier details are not used again.
  await expect.poll(() => service.asked(ofMember)).toEqual([5, 12, 12].map((id) => `${ofMember}?user_id=${id}`));
});

test("the members are filtered, and searched with Enter", async ({ page, service }) => {
  const latest = async () => (await service.asked(ofRoom)).at(-1);
  await openPolicies(page);
  await button(page, "Incomplete").click();
  await expect.poll(latest).toBe(`${ofRoom}?query=&incomplete_only=1`);
  await expect(button(page, "Incomplete")).toHaveAttribute("aria-pressed", "true");

  await search(page).press("a");
  // One letter is not enough for the button to clear the field; with the second, "an", it appears.
  await expect(clear(page)).toBeHidden();
  await search(page).press("n");
  await expect(clear(page)).toBeVisible();
  await search(page).press("Enter");
  // The search keeps the filter that was pressed before, and only Enter sends it.
  await expect.poll(latest).toBe(`${ofRoom}?query=an&incomplete_only=1`);
  await expect(rows(page)).toHaveCount(3);
  await expect(search(page)).toBeFocused();
  // The counter still tells all 6 members of the room while the list shows the 3 that were found.
  await expect(tab(page).locator(".training-count").last()).toContainText("6");

  // Clearing the field starts no search.
  await search(page).press("d");
  // Counted after the letter was typed, so that the comparison below covers nothing but the
  // clearing.
  const asked = (await service.asked(ofRoom)).length;
  await clear(page).click();
  await expect(search(page)).toHaveValue("");
  await expect(search(page)).toBeFocused();
  await expect(clear(page)).toBeHidden();
  expect(await service.asked(ofRoom)).toHaveLength(asked);
});

test("the envelope begins one private post to its member, whatever the name", async ({ page, service }) => {
  // Both kinds of quotes and a written-out character reference: taken as markup, `&#34;` would
  // turn into a quote and the name would no longer match.
  const name = `O'Neil "Al" &#34;x`;
  await service.data("members", 40, { display_user_name: name, first_name: name, last_name: "" });
  await openPolicies(page);
  await row(page, name).getByRole("button", { name: "Contact" }).click();
  const recipients = page.locator("#pmPostStuff .item");
  await expect(recipients).toHaveCount(1);
  await expect(recipients).toContainText(name);
});

test("the list is mailed as a table", async ({ page, service }) => {
  await openPolicies(page);
  await button(page, "Incomplete").click();
  await expect(rows(page)).toHaveCount(6);
  await button(page, "CSV").click();
  const address = page.getByRole("textbox", { name: "Where would you like the CSV emailed?" });
  await expect(address).toHaveValue("alan@acme.test");
  await address.fill("<b>x</b>");
  await page.getByRole("button", { name: "Submit" }).click();
  // The check compares text. Had the address been put in as markup, its tags would be missing
  // here.
  await expect(toast(page)).toHaveText("<b>x</b> will receive an email shortly.");
  // The mail follows the filter and the room of the list. The filter travels as "true" here, but
  // as 1 in the address of the list.
  await expect
    .poll(() => service.outbox())
    .toMatchObject([{ kind: "policy report", to: "<b>x</b>", query: "", incomplete_only: "true", loop_filter: "10" }]);
});

test("what is tapped while something loads is dropped", async ({ page, service }) => {
  await openPolicies(page);
  await service.rule({ path: ofMember, hold: "details" });
  await details(page, "Peter").click();
  // Peter's details are still held back, so this press and the next one have to be ignored. The
  // counts below allow one request for details, and for the list only the one from opening the
  // tab.
  await details(page, "Ann Lee").click();
  await button(page, "Incomplete").click();
  await service.release("details");
  await expect(row(page, "Peter").locator("[data-completed]")).toHaveCount(4);
  expect(await service.asked(ofMember)).toHaveLength(1);
  expect(await service.asked(ofRoom)).toHaveLength(1);
});

test("the tab is fresh when it is opened again, also while it still loads", async ({ page, service }) => {
  await openPolicies(page);
  await service.rule({ path: ofMember, hold: "details" });
  await details(page, "Peter").click();
  await page.locator("#detailsTab").click();
  await expect(tab(page)).toBeHidden();
  await page.locator("#policyTab").click();
  await expect(page.locator("#loadingTraining")).toBeVisible();
  // The details of the closed tab arrive while the new one loads. They must neither disturb it nor
  // leave a second tab behind, and the list is asked for 2 times, once for each opening.
  await service.release("details");
  await expect(rows(page)).toHaveCount(6);
  await expect(tab(page)).toHaveCount(1);
  expect(await service.asked(ofRoom)).toHaveLength(2);
});

test("a list that could not be had is asked for again, and the tab opened anew meanwhile", async ({
  page,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/500/);
  await openPolicies(page);
  await service.rule({ path: ofRoom, status: 500 });
  await button(page, "Incomplete").click();
  await expect(button(page, "Reload")).toBeVisible();
  // Takes effect before the press, so the reload is still waiting when the tab is left and opened
  // again.
  await service.rule({ path: ofRoom, hold: "again" });
  await button(page, "Reload").click();
  await page.locator("#detailsTab").click();
  await page.locator("#policyTab").click();
  await service.release("again");
  await expect(rows(page)).toHaveCount(6);
});

test("a member without a name empties no list", async ({ page, service }) => {
  await service.rule({
    path: ofRoom,
    json: {
      policy_count: 1,
      member_count: 2,
      total_count_completed: 0,
      policy_progress: [
        { user_id: 5, display_user_name: null, alias: "nameless" },
        { user_id: 6, display_user_name: "Ann" },
      ],
    },
  });
  // Not `openPolicies`, which waits for six rows; the answer above has two. The first shows the
  // alias in place of the name that is null.
  await openApp(page, "/loops/10/posts?tab=policy");
  await expect(rows(page)).toHaveText([/nameless/, /Ann/]);
});
