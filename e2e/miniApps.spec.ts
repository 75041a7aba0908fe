/*
 * Takes an administrator through the mini apps on /platform: the table, the panel under a row, and
 * the dialogs opened from there. Helpers build their locators from the page they are given, so
 * they serve a second administrator's window as well. A test sets service.rule before the step
 * that sends the request, to choose its answer or to hold it until service.release. Afterwards the
 * service's log shows what the page really sent, which the tests compare with what is on the
 * screen.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const dialog = (page: Page) => page.getByRole("dialog");
/**
 * The exact name matters: without it "ID" would match any button whose name contains these
 * letters, in either case.
 */
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const table = (page: Page) => page.getByRole("table", { name: "Mini apps" });
/**
 * Matches any part of the row's text, so a name has to be distinctive: acting on the locator fails
 * when two rows fit.
 */
const row = (page: Page, name: string) => table(page).getByRole("row").filter({ hasText: name });
const names = (page: Page) => table(page).locator("strong");
const picker = (page: Page) => page.getByLabel("Select Account");

/**
 * Reads and writes can share a path, as with /apps/2/platform.json, so the log is narrowed to one
 * method. The start of a path is enough, as "/verify_aws" for "/verify_aws/1/platform.json". The
 * bodies stay in the order of sending, which lets callers take the last with at(-1).
 */
const bodies = async (service: TestService, path: string, method = "POST") =>
  (await service.log(path)).filter((each) => each.method === method).map(({ body }) => body);

/** A value of a sent form, by the name of its part. */
const partOf = (body: string, name: string) =>
  new RegExp(`name="${name}"[^]*?\\r\\n\\r\\n([^]*?)\\r\\n--`).exec(body)?.[1];

/**
 * Ten names are one full page of the table; the account's eleventh app, "Bike pool", stands on
 * page 2. Waiting for all ten means that callers can click a row right away.
 */
async function openMiniApps(page: Page, signIn: (alias: string) => Promise<void>): Promise<void> {
  await signIn("alan");
  await openApp(page, "/platform");
  await expect(names(page)).toHaveCount(10, { timeout: 15_000 });
}

test("the apps of an account stand in a table that sorts and turns pages", async ({ page, signIn }) => {
  await openMiniApps(page, signIn);
  await expect(page.getByRole("heading", { name: "MiniApp Management" })).toBeVisible();
  await expect(picker(page)).toHaveValue("1");
  // The texts of neighbouring cells follow each other without a space, hence "Rooms0" and
  // "GroupsSketch".
  await expect(row(page, "Visitor badges")).toContainText("1 Rooms0 GroupsSketch Upload");
  await expect(row(page, "Shift planner")).toContainText("3 Rooms4 GroupsPHP Brevanta");
  // evaluateAll reads what is there without waiting, so it has to come after the checks that have
  // waited for the rows.
  const widths = await page
    .locator(".platform-status > div")
    .evaluateAll((bars: HTMLElement[]) => bars.map((bar) => bar.style.width));
  expect(widths.slice(0, 5)).toEqual(["100%", "35%", "50%", "5%", "5%"]);
  await expectAccessible(page);

  // The panel of this row opens below the edge, and is scrolled into view.
  await row(page, "Site map").click();
  await expect(page.getByRole("button", { name: "Delete MiniApp" })).toBeInViewport({ ratio: 1 });
  await row(page, "Site map").click();

  await press(page, "Page 2");
  await expect(names(page)).toHaveText(["Bike pool"]);
  // Sorting also leads back to the first page. Page 2 held a single row, and sorted downwards that
  // would be the app with the fewest rooms, not "Shift planner" with its 3.
  await press(page, "Rooms");
  await expect(names(page).first()).toHaveText("Shift planner");
  await expect(page.getByRole("columnheader", { name: "Rooms" })).toHaveAttribute("aria-sort", "descending");
  // The first press on a column sorts downwards and the second turns the order round: "Shift
  // planner", with ID 4101, comes first only after the second.
  await press(page, "ID");
  await expect(names(page).first()).toHaveText("Bike pool");
  await press(page, "ID");
  await expect(names(page).first()).toHaveText("Shift planner");
});

test("rows act on their own account while another one's are awaited", async ({ page, service, signIn }) => {
  await openMiniApps(page, signIn);
  await row(page, "Old parking permits").click();
  await press(page, "Delete MiniApp");
  // Account 2 is "Spare". Its list is held back before it is chosen, so the rows of account 1 stay
  // in view while the picker already says "Spare".
  await service.rule({ path: "/apps/2/platform.json", hold: "spare" });
  await dialog(page).locator(".modalClose").click();
  await picker(page).selectOption("Spare");
  await press(page, "Delete MiniApp");
  await press(page, "Confirm Delete");
  // The request must name account 1, to which the row belongs, and not the account just chosen.
  // The first dialog was closed unanswered, so a single DELETE is expected.
  await expect.poll(() => bodies(service, "/apps/1/platform/4105.json", "DELETE")).toHaveLength(1);
  await service.release("spare");
  await expect(names(page)).toHaveText(["Try-out"]);

  // Now the answer for "Main" is held until "Spare" is chosen again. Arriving late, it must not
  // put the rows of "Main" under the picker's "Spare".
  await service.rule({ path: "/apps/1/platform.json", hold: "main" });
  await picker(page).selectOption("Main");
  await picker(page).selectOption("Spare");
  await service.release("main");
  // Waits until loading is over; otherwise the names could be read before the late answer has had
  // its effect.
  await expect(page.getByRole("button", { name: "Refresh" })).toHaveAttribute("aria-busy", "false");
  await expect(names(page)).toHaveText(["Try-out"]);
});

test("an app is deployed, gets its address and its groups", async ({ page, service, signIn, expectedErrors }) => {
  // The refusal prepared below makes the browser report a "status of 400", so the pattern is added
  // before that happens.
  expectedErrors.push(/status of 400/);
  await openMiniApps(page, signIn);
  await row(page, "Shift planner").click();
  const panel = page.locator(".platform-details");
  await expect(panel).toContainText("Tasks Running: 0Latest Event: No recent Events");
  // A negative check passes at once on an empty panel, so it follows one that has waited for the
  // panel's content.
  await expect(panel).not.toContainText("Processing");
  await press(page, "Deploy MiniApp");
  await press(page, "Deploy new Containers");
  await expect(panel).toContainText("Processing Deployment...");
  expect((await service.log("/deploy_service/1/platform/4101.json"))[0]?.address).toContain("?task_count=1");

  await press(page, "Set MiniApp Endpoint");
  const endpoint = dialog(page).getByLabel("Enter desired endpoint");
  await expect(endpoint).toHaveValue("/shift-planner");
  const path = "/set_app_endpoint/1/platform/4101.json";
  // The rule is counted on for one request only: the next attempt goes through without its being
  // withdrawn.
  await service.rule({ path, status: 400, json: { error: "Taken by <b>others</b>" } });
  await endpoint.fill(" /shop ");
  await endpoint.press("Enter");
  // The tags are expected as characters, so the service's text must be shown as text and not as
  // markup.
  await expect(toast(page)).toHaveText("Taken by <b>others</b>");
  await press(page, "Set MiniApp Endpoint");
  // After a refusal the dialog opens with the entry as it was typed, blanks included. The blanks
  // are cut only in what is sent, so " /shop " goes out as "/shop", and that is also what the
  // field shows once it is accepted.
  await expect(endpoint).toHaveValue(" /shop ");
  await press(page, "Set Endpoint");
  await expect.poll(async () => (await bodies(service, path)).at(-1)).toBe('{"app_endpoint":"/shop"}');
  await press(page, "Set MiniApp Endpoint");
  await expect(endpoint).toHaveValue("/shop");
  await dialog(page).locator(".modalClose").click();

  await press(page, "Group Permissions");
  await expect(dialog(page)).toContainText("Night shift");
  await dialog(page).getByRole("combobox").focus();
  // Each Backspace in the empty field takes off the last chosen group. The app has four, so four
  // presses leave none, and an empty list must still be sent. Waiting for "Night shift" before
  // makes sure that the groups are there to be removed.
  for (let chosen = 4; chosen > 0; chosen--) await page.keyboard.press("Backspace");
  await press(page, "Set Permissions");
  await expect.poll(() => bodies(service, "/add_mini_app_permission")).toEqual(['{"group_ids":[]}']);
});

test("an app's groups and name stay as another administrator has left them", async ({
  page,
  service,
  signIn,
  elsewhere,
}) => {
  await openMiniApps(page, signIn);
  await row(page, "Shift planner").click();
  await press(page, "Group Permissions");
  const other = await elsewhere("sue");
  await openApp(other, "/platform");
  await row(other, "Shift planner").click();
  await press(other, "Group Permissions");
  // Gives the number of groups in every request so far, so [3, 3] stands for two requests with
  // three groups each.
  const sent = async () => {
    const requests = await bodies(service, "/add_mini_app_permission");
    return requests.map((body) => JSON.parse(body).group_ids.length);
  };
  // Both dialogs were opened while the app had four groups. Sue goes first and sends three; the
  // other window then also sends three. Had it taken one more off sue's three, it would have sent
  // two.
  for (const [window, left] of [
    [other, [3]],
    [page, [3, 3]],
  ] as const) {
    await dialog(window).getByRole("combobox").focus();
    await window.keyboard.press("Backspace");
    await press(window, "Set Permissions");
    await expect.poll(sent).toEqual(left);
  }

  // Both forms are opened before either is saved, so alan's still holds the old name when sue
  // changes it.
  await press(page, "MiniApp Display Details");
  await press(other, "MiniApp Display Details");
  await dialog(other).getByLabel("MiniApp Name").fill("Shifts");
  await press(other, "Update");
  // Sue's dialog closes only after her save, so alan's request is surely the later one, which
  // at(-1) picks below.
  await expect(dialog(other)).toHaveCount(0);
  await dialog(page).getByLabel("Open MiniApp in").selectOption("modal");
  await press(page, "Update");
  await expect(dialog(page)).toHaveCount(0);
  const saved = (await bodies(service, "/miniapp_information/1/platform/4101.json")).at(-1) ?? "";
  // Alan changed only how the app opens. His request must carry sue's "Shifts" for the name he
  // left alone, and his own "modal".
  expect(["title", "screenType"].map((name) => partOf(saved, name))).toEqual(["Shifts", "modal"]);
});

test("an app of which little is known can be managed all the same", async ({ page, service, signIn }) => {
  const metadata = { app_url: null, groups: null, rooms: null, mysql_database_info: null, ecr_image_url: null };
  const app = { platform_app_id: 4111, app_name: "Bare", type: "php", status: "ready", metadata };
  // Answers the list with this one app. That is why the test opens the page itself: openMiniApps
  // would wait in vain for ten names. Both rules are set before that, so the first load already
  // gets them.
  await service.rule({ path: "/apps/1/platform.json", json: { apps: [app] } });
  await service.rule({
    path: "/apps/1/platform/4111.json",
    json: { app: { ...app, tasks: null, plugin_details: null } },
  });
  await signIn("alan");
  await openApp(page, "/platform");
  await row(page, "Bare").click();
  await press(page, "Deploy MiniApp");
  // The tasks are null in the answer and have to be counted as 0.
  await expect(dialog(page)).toContainText("Running Tasks: 0");
  await page.keyboard.press("Escape");
  await press(page, "Group Permissions");
  await expect(dialog(page)).toContainText("Groups");
});

test("a failed build says why, and starts again", async ({ page, signIn }) => {
  await openMiniApps(page, signIn);
  await row(page, "Canteen").click();
  await expect(page.locator(".platform-details")).toContainText("[The domain has no hosted zone]");
  // A failed app offers "Redeploy" in place of "Deploy MiniApp". Once pressed, that button goes
  // too, so a running build cannot be started a second time from here.
  await expect(page.getByRole("button", { name: "Deploy MiniApp" })).toHaveCount(0);
  await press(page, "Redeploy");
  await expect(row(page, "Canteen").getByRole("img", { name: "processing" })).toBeVisible();
  await expect(page.getByRole("button", { name: "Redeploy" })).toHaveCount(0);
});

test("credentials and commands are there to copy", async ({ page, context, signIn }) => {
  await context.grantPermissions(["clipboard-read"]);
  await openMiniApps(page, signIn);
  await row(page, "Shift planner").click();
  await press(page, "Database Credentials");
  const password = dialog(page).getByLabel("Password", { exact: true }).first();
  await expect(password).toHaveAttribute("type", "password");
  // The confirmation shows for two seconds only.
  const confirmation = dialog(page).getByText("copied to clipboard").waitFor();
  // The wait for the message is already running when the button is pressed, so the message cannot
  // come and go unnoticed between the click and the check.
  await dialog(page).getByRole("button", { name: "Copy Password" }).first().click();
  await confirmation;
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe("demo-mysql-shift-planner");
  await dialog(page).locator(".modalClose").click();

  await press(page, "Docker Details");
  const lines = dialog(page).locator("pre");
  await expect(lines).toHaveCount(12);
  // The third command must end in a bare host name: a slash or a path behind it would not fit the
  // pattern.
  await expect(lines.nth(2)).toHaveText(/--password-stdin [\w.-]+$/);
  await expectAccessible(page);
});

test("an account is verified, then created", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 400/);
  await openMiniApps(page, signIn);
  await press(page, "Create Account");
  // Looked up inside the dialog, because the button that opens it has the same name.
  const create = dialog(page).getByRole("button", { name: "Create Account" });
  const secret = dialog(page).getByLabel("AWS Access Secret");
  await dialog(page).getByLabel("AWS Access Key").fill("GOOD");
  await secret.fill("BAD");
  await press(page, "Verify");
  await expect(toast(page)).toHaveText("The security token <key> is invalid.");

  await service.rule({ path: "/verify_aws/1/platform.json", hold: "late" });
  await secret.fill("GOOD");
  await press(page, "Verify");
  // The request must have reached the service before the secret is edited, or there would be no
  // late answer to test.
  await expect.poll(() => bodies(service, "/verify_aws")).toHaveLength(2);
  // The secret goes from "GOOD" to "GOO" and back while the answer is held. Although the field
  // ends with the value that was sent, the edit in between makes the answer void, and the account
  // has to be verified again.
  await secret.fill("GOO");
  await service.release("late");
  await secret.fill("GOOD");
  await expect(dialog(page).getByText("Manage Account Permissions")).toHaveCount(0);
  await press(page, "Verify");
  const domain = dialog(page).getByLabel("Domain For Mini apps");
  await domain.selectOption("acme-apps.com");
  await expect(dialog(page).getByText(/^Manage .* Permissions$/)).toHaveCount(2);
  await expectAccessible(page);
  // One character less than the verified secret takes the permission and domain fields away.
  // Verifying again brings them back without the domain chosen before, which is why "Please select
  // a domain." can still appear below.
  await secret.press("End");
  await secret.press("Backspace");
  await expect(domain).toHaveCount(0);
  await secret.fill("GOOD");
  await press(page, "Verify");
  await create.click();
  await expect(toast(page)).toHaveText("Please enter a name.");
  await dialog(page).getByLabel("Account Name").fill("Third");
  await create.click();
  await expect(toast(page)).toHaveText("Please select a domain.");
  await domain.selectOption("acme-apps.com");
  await service.rule({ path: "/accounts/1/platform.json", status: 400, json: { error: "Try later" } });
  await create.click();
  await expect(toast(page)).toHaveText("Try later");
  // The form has kept all entries after the refusal, so the same click is enough to send it again.
  await create.click();
  await expect(dialog(page)).toHaveCount(0);
  // The options of a closed list are not visible, so the check asks only whether the new one
  // exists. The picker itself stays on account 1.
  await expect(picker(page).getByRole("option", { name: "Third" })).toBeAttached();
  await expect(picker(page)).toHaveValue("1");
  const start = { permissionType: "admin", permissionValue: "super" };
  expect(JSON.parse((await bodies(service, "/accounts/1")).at(-1) ?? "")).toEqual({
    key: "GOOD",
    secret: "GOOD",
    name: "Third",
    domain: "acme-apps.com",
    manage_account: start,
    manage_mini_apps: start,
  });
});

test("an app is created from a zip", async ({ page, service, signIn }) => {
  await openMiniApps(page, signIn);
  await picker(page).selectOption("Spare");
  await press(page, "Create App");
  const create = dialog(page).getByRole("button", { name: "Create App" });
  await dialog(page).getByLabel("MiniApp Name").fill("Sketch");
  await dialog(page).getByLabel("Base Container Framework Type").selectOption("Sketch Upload");
  await create.click();
  await expect(toast(page)).toHaveText("A Zip file is required for Sketch Upload.");
  await dialog(page).getByLabel("Add Support Room").check();
  const file = dialog(page).getByLabel(/^Zip File/);
  await file.setInputFiles({ name: "a.txt", mimeType: "text/plain", buffer: Buffer.from("no") });
  await create.click();
  await expect(toast(page)).toHaveText("The file is no zip archive.");
  // Two bytes are enough here: the dialog closes and the row appears without a complete archive.
  await file.setInputFiles({ name: "a.zip", mimeType: "application/zip", buffer: Buffer.from("PK") });
  await create.dblclick();
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, "Sketch").getByRole("img", { name: "creating" })).toBeVisible();
  const sent = (await service.log("/apps/2/platform.json")).filter(({ method }) => method === "POST");
  // Two requests are allowed for three attempts, the last of them a double click. The second
  // request is the one with the archive.
  expect(sent).toHaveLength(2);
  const flags = ["wants_mysql", "wants_postgresql", "wants_training", "wants_support", "wants_chat"];
  // Every flag is sent, chosen or not, and the order of the parts counts. Only the support room
  // was ticked, so the fourth flag is "1" and the others are "0".
  expect(sent[1]?.parts).toEqual(["app_name", "type", ...flags, "zip_frontend"]);
  expect(flags.map((flag) => partOf(sent[1]?.body ?? "", flag))).toEqual(["0", "0", "0", "1", "0"]);
});

test("members find an app under its title and picture", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 400/);
  await openMiniApps(page, signIn);
  await row(page, "Shift planner").click();
  await press(page, "MiniApp Display Details");
  await expect(dialog(page).getByLabel("MiniApp Name")).toHaveValue("Shift planner");
  await press(page, "Submit a link to an image");
  await dialog(page).getByLabel("URL").fill("/cdn/pics/5.png");
  const preview = dialog(page).locator("img");
  await expect(preview).toHaveAttribute("src", "/cdn/pics/5.png");
  const picture = Buffer.from("R0lGODlhAQABAAAAACwAAAAAAQABAAA=", "base64");
  await dialog(page)
    .locator("input[type=file]")
    .setInputFiles({ name: "a.gif", mimeType: "image/gif", buffer: picture });
  // The file is chosen after the link and takes its place. The preview shows it from a data URL,
  // before anything is sent.
  await expect(preview).toHaveAttribute("src", /^data:image\/gif/);

  const path = "/miniapp_information/1/platform/4101.json";
  await service.rule({ path, status: 400, json: { error: "Too small" } });
  await press(page, "Update");
  await expect(toast(page)).toHaveText("Too small");
  await dialog(page).getByLabel("MiniApp Name").fill("Shifts");
  await dialog(page).getByLabel("MiniApp Name").press("Enter");
  await expect(dialog(page)).toHaveCount(0);
  // Skips the refused request and takes the next. The rest must be empty, so Enter may send the
  // form only once.
  const [, sent = "", ...others] = await bodies(service, path);
  expect(others).toEqual([]);
  // The link typed earlier must not travel beside the file: its part is there but empty. The way
  // of opening was not touched and goes along as it was.
  expect(["title", "iconUrl", "screenType"].map((name) => partOf(sent, name))).toEqual(["Shifts", "", "wide"]);
  expect(sent).toContain('name="icon"; filename="a.gif"');

  await press(page, "MiniApp Display Details");
  await expect(dialog(page).getByLabel("MiniApp Name")).toHaveValue("Shifts");
  await press(page, "Update");
  // With no new picture the part holds the word "null", not an empty text. The closing quote in
  // partOf's pattern keeps "icon" from matching "iconUrl".
  await expect.poll(async () => partOf((await bodies(service, path)).at(-1) ?? "", "icon")).toBe("null");
});
