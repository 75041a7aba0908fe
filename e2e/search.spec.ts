/*
 * Checks the search tray, the results and the address that ties them together. Settings in the
 * tray become a /search address, and from such an address the tags over the results and the fields
 * of the tray are filled again. The tests therefore start from either end and follow the circle
 * round. Others cover focus and keyboard, narrow windows, late answers and saved searches. Opening
 * the tray goes through openTray in most of them, while those for a phone or for slow code press
 * the icon themselves.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { chosen, offers, selectBox } from "./selectBoxes.ts";

const tray = (page: Page) => page.locator("#searchTray");
const words = (page: Page) => page.locator("#searchInput");
const tags = (page: Page) => page.locator("#savedSearchTags .searchTags");
/**
 * Exact, so that a short label such as "Open" does not also match longer ones that contain it.
 */
const filter = (page: Page, name: string) => tray(page).getByLabel(name, { exact: true });

/**
 * Returns once the words field has the focus, so that whatever is typed next lands in it.
 */
async function openTray(page: Page): Promise<void> {
  await page.locator("#searchIcon").click();
  await expect(words(page)).toBeFocused();
}

test("words are searched for with Enter, and the search is saved under a name", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await words(page).fill("team lunch");
  await words(page).press("Enter");
  // The order by relevance is added although nobody chose it, and the space becomes %20.
  await expect(page).toHaveURL("/search?q=team%20lunch&adv_sort_relevance=1");
  await expect(tags(page)).toHaveText(["team lunch"]);
  await expect(page.locator("#altSubHeader")).toContainText(/Search results\s*\d+ result/);
  await page.locator("#searchClose").click();

  const follow = page.locator("#savedSearchSubscribe");
  await follow.click();
  // The proposed name is made from the words, with capitals: "team lunch" becomes "Team Lunch".
  await expect(page.locator("#confirmInput")).toHaveValue("Team Lunch");
  await page.locator("#confirmExit").click();
  await expect(follow).toHaveAttribute("aria-pressed", "false");
  const sent = async () => (await service.log()).filter(({ address }) => address.startsWith("/saved_searches"));
  // Leaving the question must not save anything, so no request may have gone to the saved searches
  // by now.
  expect(await sent()).toEqual([]);

  await follow.click();
  await page.locator("#confirmInput").fill("Lunch of the team");
  await page.locator("#confirmYes").click();
  await expect(page).toHaveURL("/subscribed");
  await page.getByRole("link", { name: "Lunch of the team" }).click();
  await expect(page).toHaveURL("/search?q=team%20lunch&adv_sort_relevance=1");
});

test("the list follows the filters of a form, and its address fills the tray", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await page.locator("#searchFormType").selectOption("7");
  await filter(page, "Open").check();
  // Enter is not pressed: in a wide window the list follows the typing and the filters by itself.
  await words(page).pressSequentially("printer");
  const address = "/search?q=printer&urgency=||&ticket_status=Open&form_id_i=7&adv_sort_relevance=1";
  await expect(page).toHaveURL(address);

  await openApp(page, address);
  // The address also carries urgency=||, which sets no limit and therefore gets no tag.
  await expect(tags(page)).toHaveText(["printer", "type Ticket", "status Open"]);
  await tags(page).first().click();
  await expect(page.locator("#searchFormType")).toHaveValue("7");
  await expect(filter(page, "Open")).toBeChecked();
  await expect(words(page)).toHaveValue("printer");
});

test("rooms and dates narrow a search, whatever the rooms are called", async ({ page, signIn }) => {
  await signIn("peter");
  // The ids choose the rooms and the text beside them supplies the names. The "&" in "R&D" has to
  // be written %26, or it would end the parameter and cut the name short.
  await openApp(page, "/search?q=&adv_loops=15,12&txt_adv_loops=%23general OR R%26D&adv_start=2020-01-01");
  const names = tags(page).filter({ hasText: "loops" });
  await expect(names).toHaveText("loops #general OR R&D");
  await names.click();
  await expect(page.locator("#searchDateStart")).toHaveValue("2020-01-01");
  await expect(page.locator("#searchAdvancedOptions")).toContainText("R&D");
  await page.locator("#searchExtraButton").click();
  // Searching again from the filled tray must give the same ids, names and date; the end of the
  // pattern makes sure that nothing is added after them.
  await expect(page).toHaveURL(/adv_loops=15,12&txt_adv_loops=%23general%20OR%20R%26D&adv_start=2020-01-01$/);
});

test("a member's name shows as it is written, in the filter and over the results", async ({ page, signIn }) => {
  // A name that is itself markup. If it were inserted as such, its text would be gone and the
  // checks below would fail.
  const name = "<img src=x onerror=alert(1)>";
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await page.locator("#searchAdvancedClick").click();
  await expect(page.locator("#searchAllLoops")).toBeHidden();
  await selectBox(page, "#searchMembers").locator("input").pressSequentially("img");
  await offers(page).filter({ hasText: name }).click();
  await expect(chosen(page, "#searchMembers")).toContainText(name);
  await page.locator("#searchExtraButton").click();
  await expect(tags(page)).toHaveText([`members ${name}`]);
  await expectAccessible(page);
});

test("a late answer takes nobody's place who was chosen meanwhile", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await page.locator("#searchAdvancedClick").click();
  const input = selectBox(page, "#searchMembers").locator("input");
  // Just the query for "cole" is held, so that the later one for "lee" can overtake it.
  await service.rule({ path: "/search*", query: "q=cole", hold: "cole" });
  await input.pressSequentially("cole");
  await page.keyboard.press("Enter");
  await page.keyboard.press("Tab");
  // The held request must have reached the service before the field is used for another name.
  await expect.poll(async () => (await service.asked("/search")).join()).toContain("q=cole");
  await input.fill("lee");
  await offers(page).filter({ hasText: "Ann Lee" }).click();
  // The wait is set up before the release, as the answer could otherwise pass before anyone
  // listens.
  const answered = page.waitForResponse((answer) => answer.url().includes("q=cole"));
  await service.release("cole");
  await (await answered).finished();
  await expect(chosen(page, "#searchMembers")).toHaveText(["Ann Lee"]);
});

test("words that are typed after a search stay, and the way back shows the former ones", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await words(page).fill("plan");
  await words(page).press("Enter");
  // Not searched for yet: the tag still says "plan", and the results of that search must not
  // overwrite the new word.
  await words(page).fill("lunch");
  await expect(tags(page)).toHaveText(["plan"]);
  await expect(words(page)).toHaveValue("lunch");
  await words(page).press("Enter");
  await expect(tags(page)).toHaveText(["lunch"]);
  await page.goBack();
  await expect(words(page)).toHaveValue("plan");
  await page.goForward();
  await expect(words(page)).toHaveValue("lunch");
});

test("a search for attachments is only followed after a notice", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/search?q=plan&adv_has_file=1");
  const follow = page.locator("#savedSearchSubscribe");
  await follow.click();
  // The notice comes before the question for a name. Refusing it ends the matter, and accepting it
  // leads on to that question.
  await expect(page.locator("#confirmTitle")).toHaveText("Notice on Attachment Searches");
  await page.locator("#confirmNo").click();
  await expect(follow).toHaveAttribute("aria-pressed", "false");
  await follow.click();
  await page.locator("#confirmYes").click();
  await expect(page.locator("#confirmInput")).toHaveValue("Plan");
  // A search without a name is called by what it looks for.
  await page.locator("#confirmInput").fill("");
  await page.locator("#confirmYes").click();
  // The name is put together from the word and the filter, since the field was left empty.
  await page.getByRole("link", { name: "plan, Files" }).click();
  await expect(page).toHaveURL("/search?q=plan&adv_has_file=1");
});

test("no address keeps the results away", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // A lone "%" is not valid percent-encoding, on which decodeURIComponent throws. The others try a
  // list of form ids, the ids 999 and -1, and a search in attachments without an order.
  for (const query of ["q=100%", "q=&form_id_i=12,13", "q=&form_id_i=999", "q=&form_id_i=-1", "q=a&adv_in_attach=1"]) {
    await navigate(page, `/search?${query}`);
    await expect(page.locator("#searchHeader")).toBeVisible();
  }
});

test("on a phone a search closes the tray, and nothing searches by itself", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#searchIcon").click();
  await page.locator("#searchFormType").selectOption("7");
  await words(page).fill("printer");
  // The same steps in a wide window would already have changed the address.
  await expect(page).toHaveURL("/");
  await page.locator("#searchExtraButton").click();
  await expect(page).toHaveURL(/search\?q=printer/);
  await expect(page.locator("#searchTrayBox")).toBeHidden();

  // A phone's "Go" is the key Enter.
  await page.locator("#searchIcon").click();
  await words(page).fill("plan");
  await words(page).press("Enter");
  await expect(page).toHaveURL(/search\?q=plan/);
  await expect(page.locator("#searchTrayBox")).toBeHidden();
});

for (const settings of ["", "tray"]) {
  test(`a narrow window's ${settings || "older tray"} takes the keyboard, and Escape closes it`, async ({
    page,
    service,
    signIn,
  }) => {
    await page.setViewportSize({ width: 400, height: 800 });
    // The setting has to be in place before the app opens.
    if (settings) await service.settings(settings);
    await signIn("peter");
    await openApp(page, "/");
    const icon = page.locator("#searchIcon");
    // Found by its Keywords field and not by an id, so that the same steps fit both trays.
    const box = page.locator(".trayBody").filter({ has: page.getByPlaceholder("Keywords") });
    // The tray also opens where the menu has covered the list.
    await page.locator("#headerNavToggle").click();
    await expect(page.getByRole("navigation").getByRole("link").first()).toBeInViewport();
    await icon.click();
    await expect(box).toBeInViewport({ ratio: 0.9 });
    // After a click the tray itself takes the focus, not its field; the keyboard case below
    // differs in this.
    await expect(box).toBeFocused();
    await page.keyboard.press("Escape");
    await expect(icon).toBeFocused();
    await expect(box).toBeHidden();
    // The button ignores a second press that follows at once.
    await page.waitForTimeout(500);
    // A member who goes on by keyboard can type at once.
    await page.keyboard.press("Tab");
    // One step on and one back returns to the icon, this time by keyboard, and Enter then opens
    // the tray with the focus in the field.
    await page.keyboard.press("Shift+Tab");
    await page.keyboard.press("Enter");
    await expect(box.getByPlaceholder("Keywords")).toBeFocused();
    // It covers the panes.
    const last = box.getByRole("button", { name: "Search", exact: true }).last();
    // The focus goes round within the tray: Tab on the last button leads to Close, and Shift+Tab
    // leads back.
    await last.press("Tab");
    await expect(box.getByRole("button", { name: "Close" }).first()).toBeFocused();
    await page.keyboard.press("Shift+Tab");
    await expect(last).toBeFocused();
    await page.keyboard.press("Escape");
    await expect(icon).toBeFocused();
  });
}

test("a search stays only in the room that the tray names", async ({ page, signIn }) => {
  await signIn("peter");
  // A folder's address offers the search in the room to which the folder belongs.
  await openApp(page, "/folders/102/posts");
  const [room, tip] = [page.locator("#localSearchOption"), page.locator("#searchTip")];
  await openTray(page);
  await expect(room).toHaveText("Search only in #general");
  await expect(tip).toContainText("Paint order");
  await page.locator("#searchClose").click();

  await page.locator("#navView").getByText("Lunch chat").click();
  await expect(page).toHaveURL("/rooms/21/chat");
  await openTray(page);
  await expect(room).toHaveText("Search only in Lunch chat");
  await expect(tip).toBeHidden();
  // Choosing the option is what puts loop_id into the address; the words may stay empty.
  await room.click();
  await words(page).press("Enter");
  await expect(page).toHaveURL("/search?q=&loop_id=21&adv_sort_relevance=1");
  await page.locator("#searchClose").click();

  await navigate(page, "/featured_posts");
  await openTray(page);
  await expect(room).toBeHidden();
  await page.locator("#searchClose").click();

  await navigate(page, "/search?q=plan&loop_id=21");
  await expect(tags(page)).toHaveText(["plan"]);
  // Neither the room nor the word of the last search may linger on a page that has no room.
  await navigate(page, "/mytraining");
  await openTray(page);
  await expect(room).toBeHidden();
  await expect(words(page)).toHaveValue("");
});

test("a half-made room stays while the member looks something up", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms");
  await page.getByText("Discussion").first().click();
  const name = page.locator("#wideScreenViewContent input[type=text]").first();
  await name.fill("Canteen");
  await openTray(page);
  // Closing the tray without a search leaves the unfinished form untouched; the search further
  // down is what puts it away.
  await page.keyboard.press("Escape");
  await expect(page.locator("#searchTrayBox")).toBeHidden();
  await expect(name).toHaveValue("Canteen");
  await openTray(page);
  await page.locator("#searchFormType").selectOption("7");
  await filter(page, "Open").check();
  await expect(page.locator("#wideScreenViewContent")).toBeHidden();
  // Playwright counts an element with opacity 0 as visible, so the opacity itself is checked.
  await expect(page.locator("#infoView")).toHaveCSS("opacity", "1");
});

test("the tray gives way to what is opened from the results, and the way back shows them", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await words(page).fill("report");
  await words(page).press("Enter");
  await expect(tags(page)).toHaveText(["report"]);
  await page.getByRole("link", { name: "Quarterly report" }).click();
  await expect(page.locator("#searchTrayBox")).toBeHidden();
  await expect(page.locator("#postView")).toHaveCSS("opacity", "1");
  await page.goBack();
  await expect(page.locator("#infoView")).toHaveCSS("opacity", "1");
});

test("a tray whose code is slow is filled once it works", async ({ page, signIn }) => {
  // The empty function gives the variable a value from the start. The promise below runs its
  // callback at once, so arrive already releases the script by the time the route is set.
  let arrive = () => {};
  const held = new Promise<void>((done) => {
    arrive = done;
  });
  await page.route("**/trayBody*.js", async (route) => {
    await held;
    await route.continue();
  });
  await signIn("peter");
  await openApp(page, "/loops/27/posts");
  await page.locator("#searchIcon").click();
  await expect(page.locator("#searchTrayWait")).toBeInViewport();
  await expect(words(page)).toBeHidden();
  arrive();
  await expect(words(page)).toBeFocused();
  // The tray was opened before its code was there, and still has to learn which room it was opened
  // from.
  await expect(page.locator("#localSearchOption")).toHaveText("Search only in Q&A");
  // Typed at the page and not into a field, so the words arrive only if the focus is right.
  await page.keyboard.type("paint");
  await page.keyboard.press("Enter");
  // The room was offered but not chosen, so the address has no loop_id.
  await expect(page).toHaveURL("/search?q=paint&adv_sort_relevance=1");
});

test("a press on a tag leaves the open tray as it is", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await openTray(page);
  await page.locator("#searchFormType").selectOption("7");
  await filter(page, "Open").check();
  await words(page).fill("printer");
  await expect(tags(page)).toHaveText(["printer", "type Ticket", "status Open"]);
  // A tag fills a closed tray from the address, but here the tray is open: its settings stay and
  // the focus moves to the words.
  await tags(page).first().click();
  await expect(page.locator("#searchFormType")).toHaveValue("7");
  await expect(words(page)).toHaveValue("printer");
  await expect(words(page)).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(page.locator("#searchTrayBox")).toBeHidden();
  await expect(page.locator("#searchIcon")).toBeFocused();
});

test("results are sorted by relevance again after a search without an order", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/search?q=plan&adv_in_attach=1");
  await openTray(page);
  await page.locator("#searchFormType").selectOption("0");
  await words(page).press("Enter");
  // Choosing type 0 and searching drops the filter for attachments, and the order that the first
  // address lacked is added.
  await expect(page).toHaveURL("/search?q=plan&adv_sort_relevance=1");
});

test("filters come back as they were set, and read as the form and the room are called", async ({ page, signIn }) => {
  await signIn("alan");
  // The serial number reads "5% || more". Its bars are encoded, unlike the plain ones in
  // urgency=||, and have to come back as part of the text.
  const asked = "/search?q=&serial=5%25%20%7C%7C%20more&checked=1&form_id_i=18&adv_sort_relevance=1";
  await openApp(page, asked);
  await tags(page).first().click();
  await expect(filter(page, "Serial number")).toHaveValue("5% || more");
  await expect(filter(page, "Checked by hand")).toBeChecked();
  await page.locator("#searchAdvancedClick").click();
  await selectBox(page, "#searchLoops").locator("input").pressSequentially("Q&");
  await offers(page).filter({ hasText: /^Q&A$/ }).click();
  // The room is added as id and encoded name behind the filters that were already there, which
  // stay as they were.
  await expect(page).toHaveURL(`${asked}&adv_loops=27&txt_adv_loops=Q%26A`);
  await expect(tags(page).last()).toHaveText("loops Q&A");
});
