/*
 * Drives the subscription settings in a real browser and checks both what the pane shows and which
 * requests reach the service. Toggles and saved searches are looked up by name inside one pane,
 * and expectOn reads the state of a toggle from its attributes. Where timing matters, a test lays
 * a rule that holds an answer back, acts, looks at the page in between and then releases the
 * answer by its name. Signing in comes before opening the page.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const address = "/notifications/?type=subscribed&nav=1";

const pane = (page: Page) => page.locator("#subscribeSettings");
/**
 * By default Playwright matches a name as part of the accessible name. Without exact, "Team Lunch"
 * would also find the button "Delete: Team Lunch".
 */
const toggle = (page: Page, name: string) => pane(page).getByRole("button", { name, exact: true });
const search = (page: Page, name: string) => pane(page).locator(".searchSubscribes", { hasText: name });

/** A toggle says in words and in colour whether it is on. */
async function expectOn(page: Page, name: string, isOn: boolean): Promise<void> {
  await expect(toggle(page, name)).toHaveAttribute("aria-pressed", String(isOn));
  await expect(toggle(page, name)).toHaveAttribute("title", isOn ? "Unsubscribe" : "Subscribe");
  // The second pattern tests at each position that the whole word does not start there, so "button
  // subscribed" fails while "unsubscribed" would pass.
  await expect(toggle(page, name)).toHaveClass(isOn ? /\bsubscribed\b/ : /^((?!\bsubscribed\b).)*$/);
}

test("the last folder takes its room along, and each goes off by itself", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, address);
  await expectOn(page, "Sales <North>", false);
  await expectOn(page, "Customer days", false);
  await toggle(page, "Customer days").click();
  await expectOn(page, "Sales <North>", true);
  await expectOn(page, "Customer days", true);
  const sent = async () => (await service.log()).filter(({ method }) => method === "PUT").map((each) => each.address);
  // One click causes two requests, the folder first and then its room. They go out after the click
  // has returned, so the log is polled.
  await expect.poll(sent).toEqual(["/folders/1202/subscribed", "/loops/12/subscribed"]);

  await toggle(page, "Follow-ups").click();
  await expectOn(page, "Sales <North>", false);
  await expectOn(page, "Customer days", true);
});

test("quick taps on a folder end as the last one", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, address);
  const path = "/folders/1203/subscribed";
  await service.rule({ path, hold: "first" });
  await toggle(page, "Follow-ups").click();
  await toggle(page, "Follow-ups").click();
  await expectOn(page, "Follow-ups", true);
  const sent = async () => (await service.log(path)).map(({ method }) => method);
  // The toggle already shows the second tap, but its PUT has to wait while the answer to the
  // DELETE is held. Sent side by side, the two could arrive in the wrong order.
  await expect.poll(sent).toEqual(["DELETE"]);
  await service.release("first");
  await expect.poll(sent).toEqual(["DELETE", "PUT"]);
});

test("all that can be followed is there for everybody to read", async ({ page, signIn }) => {
  // So many rows take long.
  test.slow();
  await signIn("peter");
  await openApp(page, address);
  // Waits until the rows are there. An empty pane would pass the check for missing text below.
  await expectOn(page, "Customer days", false);
  // Chats and private posts are nothing to subscribe to.
  await expect(pane(page)).not.toContainText("Lunch chat");
  await expectAccessible(page);
});

test("saved searches say what they look for, and can be deleted", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, address);
  await expect(search(page, "Hundred")).toContainText("term: 100%");
  await expect(search(page, "printer")).toContainText("term: printer, type: Ticket, status: Open");
  await toggle(page, "Hundred").click();
  await expectOn(page, "Hundred", true);
  await pane(page).getByRole("button", { name: "Delete: Team Lunch" }).click();
  await expect(search(page, "Team Lunch")).toHaveCount(0);

  // A fresh load shows that the service has kept both changes, not just the page.
  await page.reload();
  await expectOn(page, "Hundred", true);
  await expect(search(page, "Team Lunch")).toHaveCount(0);
  await pane(page).getByRole("link", { name: "Open printer tickets" }).click();
  await expect(page).toHaveURL("/search?q=printer&urgency=||&ticket_status=Open&form_id_i=7");
});

test("a refused change goes back to what it was", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/Failed to load resource/);
  await signIn("peter");
  await openApp(page, address);
  // The three rules share the name "change", so each is released before the next one is laid.
  const refused = { status: 500, json: {}, hold: "change" };
  const members = pane(page).locator("#subSettingMembers");
  const follow = members.locator(".subscribeButton");

  await service.rule({ path: "/members/12/subscribed/0", ...refused });
  await follow.click();
  // The button changes before the answer is there, and the refusal turns it back to "true".
  await expect(follow).toHaveAttribute("aria-pressed", "false");
  await service.release("change");
  await expect(follow).toHaveAttribute("aria-pressed", "true");
  await expect(toast(page)).toBeVisible();

  await service.rule({ path: "/saved_searches/1", ...refused });
  await pane(page).getByRole("button", { name: "Delete: Team Lunch" }).click();
  // The row is made invisible but stays in the document, so a refusal can bring it back.
  await expect(search(page, "Team Lunch")).toHaveCSS("opacity", "0");
  await service.release("change");
  await expect(search(page, "Team Lunch")).toHaveCSS("opacity", "1");

  await service.rule({ path: "/folders/1202/subscribed", ...refused });
  await toggle(page, "Customer days").click();
  await service.release("change");
  await expectOn(page, "Customer days", false);
  await members.getByRole("button", { name: "Ann Lee" }).last().click();
  await expect(page).toHaveURL("/members/12/profiles");
});

test("old records that lack something stand beside the others", async ({ page, service, signIn }) => {
  await signIn("peter");
  const rooms = [
    { loop_id: 12, name: "Sales <North>", visibility: "private", folders: null },
    { loop_id: 13, name: "Marketing", visibility: "public", folders: [{ folder_id: 1301, name: "Campaigns" }] },
  ];
  // Without a name the search is called after its term, "paint". With neither name nor params it
  // becomes "Search results", as the last check expects.
  const searches = [
    { search_id: 1, name: null, params: "&q=paint" },
    { search_id: 2, params: null },
  ];
  await service.rule({
    path: "/subscribed",
    json: { subscribed: { loops: rooms, saved_searches: searches } },
    times: 0,
  });
  await openApp(page, address);
  await expect(toggle(page, "Campaigns")).toBeVisible();
  await expect(toggle(page, "Sales <North>")).toBeVisible();
  await expect(pane(page).locator("#subSettingsHash").getByRole("link")).toHaveText(["paint", "Search results"]);
});
