/*
 * Drives the room creator through its pages: template, name, folders and forms, options,
 * invitations. The helpers look up controls by their visible names inside the wide view, so a
 * renamed button breaks many tests at once. Most tests sign in, open "/rooms" for a new room or
 * "/rooms/12/edit" for a saved one, step on with the buttons and save. The outcome is read from
 * the screen, the address or the service's log of writing requests.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, started, test } from "./harness.ts";
import type { TestService } from "./service.ts";
import { chooseFile, picture } from "./transfer.ts";

const screen = (page: Page) => page.locator("#wideScreenViewContent");
/**
 * The name has to match in full, because Playwright otherwise accepts any button whose name
 * contains it.
 */
const button = (page: Page, name: string) => screen(page).getByRole("button", { name, exact: true });
const press = (page: Page, name: string) => button(page, name).click();
const dialog = (page: Page) => page.getByRole("dialog");
const roomName = (page: Page) => screen(page).getByLabel("Room name");
const folderNames = (page: Page) => screen(page).getByRole("textbox", { name: "Folder", exact: true });
const heading = (page: Page, name: string) => screen(page).getByRole("heading", { name, exact: true });

/**
 * Gives the logged requests that change a room or its folders. The pattern takes "/loops.json",
 * "/loops/12" and "/loops/12/folders/3", but not "/loops/12/posts", and an address with a query is
 * left out as well. Reading requests are dropped, so an empty result means that nothing was
 * written there.
 */
async function writes(service: TestService) {
  const requests = await service.log("/loops");
  return requests.filter(
    ({ method, address }) => method !== "GET" && /^\/loops(\/\d+)?(\/folders\/\d+)?(\.json)?$/.test(address),
  );
}

/**
 * Unlike the other buttons, a template is found by a part of its name, and the first match is
 * taken.
 */
const choose = (page: Page, template: string) => screen(page).getByRole("button", { name: template }).first().click();

/**
 * Each press waits until the button can be pressed, so a whole way through the pages needs no
 * checks in between.
 */
const steps = async (page: Page, name: string, count: number) => {
  for (let step = 0; step < count; step += 1) await press(page, name);
};

test("a new room leads on only with what it needs", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms");
  await expect(screen(page).getByText("Room creator", { exact: true })).toBeVisible();
  // The headings of level 2 stand for the choice of templates. Another test uses the same count to
  // tell that the creator has begun afresh.
  await expect(screen(page).getByRole("heading", { level: 2 })).toHaveCount(14);
  await expectAccessible(page);
  await choose(page, "Discussion");

  await expect(button(page, "Cancel")).toBeVisible();
  // The way on depends on the name alone: one letter is enough to bring the button, and emptying
  // the field takes it away again.
  await expect(button(page, "Continue >>")).toHaveCount(0);
  await roomName(page).fill("S");
  await expect(button(page, "Continue >>")).toBeVisible();
  await roomName(page).fill("");
  await expect(button(page, "Continue >>")).toHaveCount(0);
  await roomName(page).fill("Spring fair");
  // A new room cannot jump to the last page even when it has a name. A saved room can, as the
  // tests below do.
  await expect(button(page, "Invite")).toBeDisabled();
  await press(page, "Continue >>");

  // An empty folder name does not stop anyone from going on. It is the last page that holds Save
  // back and lists what is missing.
  await folderNames(page).fill("");
  await steps(page, "Continue >>", 2);
  await expect(heading(page, "Invite")).toBeVisible();
  await expect(button(page, "Save")).toHaveCount(0);
  await button(page, "Required before saving").click();
  await expect(dialog(page).getByRole("listitem")).toHaveText(["At least one folder"]);
  await page.keyboard.press("Escape");
  await steps(page, "<< Back", 2);
  await folderNames(page).fill("General");
  await steps(page, "Continue >>", 2);
  await expect(button(page, "Save")).toBeVisible();
});

test("a new room goes to the service once, and its icon after it", async ({
  expectedErrors,
  page,
  service,
  signIn,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("alan");
  // The category disappears from the address at once, yet it has to come back as categoryKey in
  // the saved room.
  await openApp(page, "/rooms?fromCategory=section1");
  await expect(page).toHaveURL("/rooms");
  await choose(page, "Discussion");
  await roomName(page).fill("Spring fair");
  // The room does not exist yet, so the picture can only be shown from a data address until it is
  // saved.
  await screen(page).locator("input[name=roomAvatar]").setInputFiles(picture("icon.png"));
  await expect(screen(page).locator("img[src^='data:image/png']")).toBeVisible();
  await steps(page, "Continue >>", 3);
  await screen(page).getByRole("region", { name: "Members" }).getByRole("combobox").fill("guest@partner.test");
  // Leaving the field turns the typed address into an entry. It belongs to no known member, so it
  // is expected under unknowns.
  await page.keyboard.press("Tab");

  // The rule holds for one request only: the first Save is refused, the second goes through with
  // everything that was entered before.
  await service.rule({ path: "/loops.json", method: "POST", status: 500, json: { error: "Not today." }, times: 1 });
  await press(page, "Save");
  await expect(toast(page)).toHaveText("Not today.");
  await expect(heading(page, "Invite")).toBeVisible();
  await press(page, "Save");
  await expect(page).toHaveURL(/\/loops\/\d+\/posts$/);
  const sent = await writes(service);
  // The first of the three is the refused one, so the room's data are read from the second. A room
  // sent twice would make the list longer.
  expect(sent.map(({ method }) => method)).toEqual(["POST", "POST", "POST"]);
  expect(JSON.parse(sent[1]?.body ?? "")).toMatchObject({
    name: "Spring fair",
    categoryKey: "section1",
    admins: { user_ids: "2", group_ids: "", unknowns: "" },
    members: { user_ids: "", group_ids: "", unknowns: "guest@partner.test" },
  });
  // This check also waits for the new link. The reading of all names below does not wait, and
  // without the link its index would be -1.
  const room = page.getByRole("navigation").getByRole("link", { name: "Spring fair" });
  await expect(room).toHaveAttribute("aria-current", "page");
  const names = await page.getByRole("navigation").getByRole("link").allInnerTexts();
  expect(names.indexOf("Spring fair")).toBe(names.indexOf("Support desk") + 1);
  // Below the category inside this one, it would look archived.
  await expect(page.locator("#navWrapper")).toContainText(/Spring fair.*Archive/s);
  await expect(dialog(page)).toHaveCount(0);
});

test("a saved room keeps what its settings page says", async ({ page, service, signIn }) => {
  await signIn("alan");
  // The page number picks the page to open and then vanishes from the address.
  await openApp(page, "/rooms/12/edit?page=3");
  await expect(page).toHaveURL("/rooms/12/edit");
  const byTitle = screen(page).getByLabel("Sort posts by title");
  const tab = screen(page).getByLabel("Default Room Tab");
  await screen(page).getByText("Sort posts by title").click();
  await expect(byTitle).toBeChecked();
  // A number of days far beyond any sensible range must still give a readable date, here one in
  // the twentieth century, and not an invalid one.
  await screen(page).getByRole("spinbutton").fill("99999999999");
  await expect(screen(page).getByText(/activity since \d+\/\d+\/19\d\d/)).toBeVisible();
  await tab.selectOption("analytics");
  await press(page, "Invite");
  await expect(heading(page, "Invite")).toBeVisible();
  await press(page, "Save");
  await expect(page).toHaveURL("/loops/12/posts");
  // One PUT and nothing else: the room is changed in place, and its folders, which nobody touched,
  // are not written again.
  expect((await writes(service)).map(({ method }) => method)).toEqual(["PUT"]);
  await navigate(page, "/rooms/12/edit?page=3");
  await expect(byTitle).toBeChecked();
  await expect(tab).toHaveValue("analytics");
  await navigate(page, "/");
  // The stored tab takes effect only for someone who enters the room, so it is opened from the
  // menu and not by its posts address.
  await page.getByRole("navigation").getByRole("link", { name: "Sales <North>" }).click();
  await expect(page.locator("#analyticsTab")).toHaveClass(/active/);
});

test("a saved room keeps what others have set, also after a visit to the form builder", async ({
  page,
  signIn,
  elsewhere,
}) => {
  await signIn("alan");
  await openApp(page, "/rooms/12/edit?page=2");
  // Both people have the room open before either saves. Sue saves first, so alan's page still
  // holds the old name when its turn comes. His save may write only what he changed, or "Offers"
  // and "After" would be lost.
  const other = await elsewhere("sue");
  await openApp(other, "/rooms/12/edit");
  // The detour comes before the other save on purpose. After the return from the form builder the
  // page still has to know which values were changed here and which were merely loaded.
  await button(page, "Add folder").first().click();
  await folderNames(page).last().fill("Stand");
  await screen(page).getByTitle("More options").last().click();
  await page.getByRole("menuitem", { name: "Edit form" }).click();
  await button(page, "Cancel").last().click();
  await dialog(page).getByRole("button", { name: "Confirm" }).click();

  await roomName(other).fill("Offers");
  await press(other, "Settings");
  await screen(other).getByText("After", { exact: true }).click();
  await press(other, "Invite");
  await press(other, "Save");
  await expect(other).toHaveURL("/loops/12/posts");

  await press(page, "Settings");
  await screen(page).getByLabel("Default Room Tab").selectOption("analytics");
  await press(page, "Invite");
  await press(page, "Save");
  await expect(page).toHaveURL("/loops/12/posts");
  await navigate(other, "/rooms/12/edit");
  await expect(roomName(other)).toHaveValue("Offers");
  await press(other, "Settings");
  await expect(screen(other).getByLabel("After", { exact: true })).toBeChecked();
  await expect(screen(other).getByLabel("Default Room Tab")).toHaveValue("analytics");
});

test("the switches of a room show what it does", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms/22/edit?page=3");
  // One switch is on and the other off in the same room, so a page that mixed them up or showed
  // both alike would fail.
  await expect(screen(page).getByLabel("Members see only their own posts")).toBeChecked();
  await expect(screen(page).getByLabel("Members can edit every post")).not.toBeChecked();
});

test("a folder gets a form of its own, and nothing typed is lost", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms");
  await choose(page, "Discussion");
  await roomName(page).fill("Spring fair");
  await press(page, "Continue >>");
  const form = screen(page).getByLabel("Form Name");
  // Each row holds the folder's name, the button that leaves the form builder and the form
  // expected afterwards. Cancel leaves "Discussion" in place; after Save the pattern wants at
  // least one more character, so the copy must have a name of its own. Without "as const" the
  // names would be typed as string or RegExp, which fill does not accept.
  for (const [name, leave, expected] of [
    ["Stand", "Cancel", "Discussion"],
    ["Travel", "Save", /Discussion.+/],
  ] as const) {
    await folderNames(page).fill(name);
    await screen(page).getByTitle("More options").click();
    await page.getByRole("menuitem", { name: "Edit form" }).click();
    await expect(page).toHaveURL("/forms/1/clone");
    await button(page, leave).last().click();
    // A copy that is not saved goes only after a question.
    if (leave === "Cancel") await dialog(page).getByRole("button", { name: "Confirm" }).click();
    // The second round renames the same folder, so the value must be the one typed just before
    // leaving and not "Stand" from the first.
    await expect(folderNames(page)).toHaveValue(name);
    await expect(form).toHaveValue(expected);
  }
  await expect(page).toHaveURL("/rooms");
  await press(page, "<< Back");
  await expect(roomName(page)).toHaveValue("Spring fair");
});

test("a room that is half made waits for whoever goes elsewhere or loads the page anew", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms");
  await choose(page, "Discussion");
  await roomName(page).fill("Spring fair");
  // Going elsewhere inside the app keeps the page's memory, while the reload further down empties
  // it. The draft has to survive both, so memory alone is not enough to hold it.
  await navigate(page, "/");
  await page.goBack();
  await expect(roomName(page)).toHaveValue("Spring fair");
  await page.reload();
  await expect(roomName(page)).toHaveValue("Spring fair");
  // Giving up the draft needs a confirmation. After that "/rooms" must start with the templates
  // again instead of the old name.
  await press(page, "Cancel");
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await navigate(page, "/rooms");
  await expect(screen(page).getByRole("heading", { level: 2 })).toHaveCount(14);
});

test("a form that is made later is not for the room that waits", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms");
  await choose(page, "Discussion");
  await roomName(page).fill("Spring fair");
  await press(page, "Continue >>");
  await screen(page).getByTitle("More options").click();
  await page.getByRole("menuitem", { name: "Edit form" }).click();
  await expect(page).toHaveURL("/forms/1/clone");
  // The form builder was entered from the room but left without an answer. The next visit has
  // nothing to do with the room, so its Save must lead to the new form's own page, and the waiting
  // folder must keep "Discussion".
  await navigate(page, "/");
  await navigate(page, "/forms/1/clone");
  await button(page, "Save").last().click();
  await expect(page).toHaveURL(/\/forms\/\d+\/edit$/);
  await navigate(page, "/rooms");
  await expect(screen(page).getByLabel("Form Name")).toHaveValue("Discussion");
  await press(page, "<< Back");
  await expect(roomName(page)).toHaveValue("Spring fair");
});

test("saved folders go only after a question, and never the last one", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms/12/edit?page=2");
  const rows = folderNames(page);
  // Counting does not wait for the page, so the first row has to be there before the loop reads
  // its start value.
  await expect(rows.first()).toBeVisible();
  // Removes folders until one is left: with three rows it runs for 3 and 2 and expects 2 and then
  // 1. Waiting for the new count keeps the next press from hitting a row that is about to go.
  for (let count = await rows.count(); count > 1; count -= 1) {
    await screen(page).getByTitle("Remove folder").first().click();
    await dialog(page).getByRole("button", { name: "Yes" }).click();
    await expect(rows).toHaveCount(count - 1);
  }
  // The earlier removals may have been written already, so the number is taken here. For the last
  // folder a dialog opens too, but the row stays and no further request may follow.
  const before = (await writes(service)).length;
  await screen(page).getByTitle("Remove folder").click();
  await expect(dialog(page)).toBeVisible();
  await expect(rows).toHaveCount(1);
  expect(await writes(service)).toHaveLength(before);
});

test("a room that cannot be read never becomes a second one", async ({ expectedErrors, page, service, signIn }) => {
  expectedErrors.push(/status of 500/);
  await signIn("alan");
  await openApp(page, "/rooms");
  // Only the first reading fails, so Reload gets the real room.
  await service.rule({ path: "/loops/12.json", status: 500, json: { error: "Not today." }, times: 1 });
  await navigate(page, "/rooms/12/edit");
  await expect(screen(page).getByRole("alert")).toContainText("Not today.");
  // Neither the templates nor an empty form may appear. Whoever filled one of them in and saved
  // would make a new room instead of changing this one.
  await expect(screen(page).getByRole("heading")).toHaveCount(0);
  await press(page, "Reload");
  await expect(roomName(page)).toHaveValue("Sales <North>");
});

test("who does not own a room chooses a template instead", async ({ page, signIn }) => {
  await signIn("tina");
  await openApp(page, "/rooms/12/edit");
  await started(page);
  await expect(screen(page).getByText("Room creator", { exact: true })).toBeVisible();
  // This would pass at once on a page that is still empty, which is why the creator's title is
  // awaited first.
  await expect(roomName(page)).toHaveCount(0);
});

test("the creator stays when it is opened again in the moment in which it has faded", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/rooms");
  await expect(screen(page).getByRole("heading").first()).toBeVisible();
  // All of this runs inside the page, because a call from the test would come too late for the
  // moment in question. It lets any fade end, leaves for the settings, looks frame by frame until
  // the next fade begins, and opens the creator as soon as that one has finished.
  await page.evaluate(async () => {
    const go = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });
    const fading = () => document.getElementById("widePluginView")?.getAnimations()[0];
    while (fading()) await fading()?.finished;
    go("/settings");
    while (!fading()) await new Promise(requestAnimationFrame);
    await fading()?.finished;
    go("/rooms");
  });
  // A late clean-up after the fade could still hide the creator. Checked at once, the heading
  // might be seen just before it vanishes.
  await page.waitForTimeout(300);
  await expect(screen(page).getByRole("heading").first()).toBeVisible();
});

test("plain members manage their new room at once", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms");
  await choose(page, "Discussion");
  await roomName(page).fill("Book club");
  await steps(page, "Continue >>", 3);
  await press(page, "Save");
  const room = page.locator("#infoViewContent");
  await expect(room.getByRole("heading", { name: "Book club" })).toBeVisible();
  // These links belong to people who manage the room, and they have to be there without a reload,
  // although peter was a plain member until he saved.
  for (const name of ["Edit room", "Add owner", "Analytics"]) {
    await expect(room.getByRole("link", { name })).toBeVisible();
  }

  const placeholders = room.locator("#loopNoImage, .roomLineIcon .fa");
  // Hidden placeholders may stay in the page, so only visible ones are counted: two before the
  // upload and none after it.
  await expect(placeholders.filter({ visible: true })).toHaveCount(2);
  await room.getByRole("button", { name: "Change picture" }).click();
  await chooseFile(room.getByRole("button", { name: "Room icon" }), picture("icon.png"));
  await expect(room.locator("#loopHomeImg")).toBeVisible();
  await expect(placeholders.filter({ visible: true })).toHaveCount(0);
  const inMenu = page.getByRole("navigation").getByRole("link", { name: "Book club" });
  await expect(inMenu.locator("img")).toHaveAttribute("src", /\/pics\/\d+/);

  await room.getByRole("link", { name: "Add folder" }).click();
  // The name is typed at once, and a folder that gets none is not saved.
  await press(page, "Add folder");
  await expect(folderNames(page).last()).toBeFocused();
  await page.keyboard.type("Poems of spring");
  // Adds a further folder that stays nameless. The count of two below is the template's folder and
  // "Poems of spring", so the nameless one must have been dropped.
  await press(page, "Add folder");
  await steps(page, "Continue >>", 2);
  await press(page, "Save");
  await expect(room.getByRole("link", { name: "Poems of spring" })).toBeVisible();
  await expect(room.locator(".loopFolderName, a[href^='/folders/']")).toHaveCount(2);
  await room.getByRole("link", { name: "Member list" }).click();
  await expect(page.getByRole("button", { name: "Add members" })).toBeVisible();
});

test("the keyboard alone makes a room", async ({ expectedErrors, page, service, signIn }) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openApp(page, "/rooms");
  await screen(page).getByRole("button", { name: "Discussion" }).first().press("Enter");
  // Choosing a template has to put the focus into the name field, as the text is then typed
  // without any click.
  await expect(roomName(page)).toBeFocused();
  await page.keyboard.type("Book club");
  for (const title of ["Folders and forms", "Room options", "Invite"]) {
    await button(page, "Continue >>").press("Enter");
    await expect(heading(page, title)).toBeVisible();
  }
  // A single Tab must reach the owners. The focus therefore has to move along to the new page and
  // not get lost with the one that was left.
  await page.keyboard.press("Tab");
  await expect(screen(page).getByRole("region", { name: "Owners" }).locator(":focus")).toBeVisible();

  await service.rule({ path: "/loops.json", method: "POST", status: 500, json: { error: "Not today." } });
  await button(page, "Save").press("Enter");
  await expect(toast(page)).toHaveText("Not today.");
  // The focus stays on the button after a refusal, so that another Enter can try again.
  await expect(button(page, "Save")).toBeFocused();
});

test("a template without options makes a room like any other", async ({ page, service, signIn }) => {
  // Both the description and the options are null here, and choosing the template must still lead
  // to the page with the room's name.
  const template = { name: "Plain", description: null, folders: [{ form: "discussion" }], room_options: null };
  await service.settings({ room_creation: { room_premade_options: [template] } });
  await signIn("peter");
  await openApp(page, "/rooms");
  await choose(page, "Plain");
  await expect(roomName(page)).toBeVisible();
});
