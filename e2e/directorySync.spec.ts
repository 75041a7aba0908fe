/*
 * Browser tests for the settings that connect the members to an external directory: the servers
 * used for authentication, the sync itself, and the mapping of directory attributes to profile
 * fields. openSync leads to the dashboard, where the lists give way to a form for one entry, while
 * questions and results appear in a dialog. What was saved is checked at the service, either in
 * its log of requests or by reading the settings back, since the form alone would also show values
 * that were never stored.
 */
import type { Page } from "@playwright/test";
import type { DirectorySyncSettings } from "../app/types/directorySync.ts";
import { toast } from "./feedback.ts";
import { expect, openApp, test } from "./harness.ts";
import { offers } from "./selectBoxes.ts";

const dashboard = (page: Page) => page.locator("#syncDashboard");
const dialog = (page: Page) => page.locator("#modalViewGenBody");
/**
 * The heading has to match exactly; otherwise Sync would also find a block whose longer heading
 * merely contains the word.
 */
const section = (page: Page, name: string) =>
  dashboard(page)
    .locator(".syncBlock")
    .filter({ has: page.getByRole("heading", { name, exact: true }) });

/**
 * Needs a member who is already signed in. Waiting for the last activity makes sure that the lists
 * are filled before a test presses anything in them.
 */
async function openSync(page: Page): Promise<void> {
  await openApp(page, "/membermanagement");
  await page.getByRole("button", { name: "External Sync" }).click();
  await expect(section(page, "Sync")).toContainText("Last Activity");
}

async function chooseType(page: Page, type: string): Promise<void> {
  await page.locator("#syncType > button").click();
  await page.locator("#syncType li").getByRole("button", { name: type }).click();
}

/**
 * Labels match exactly, because by default a part is enough: Name would also find Username to
 * Bind, and Password would find Administrator Password. Fields are filled one after another, and
 * those not named keep their value.
 */
const fill = async (page: Page, values: Record<string, string>) => {
  for (const [label, value] of Object.entries(values))
    await dashboard(page).getByLabel(label, { exact: true }).fill(value);
};

/**
 * The keys are the labels of the form, ready for fill. The apostrophes check that such characters
 * reach the service unchanged.
 */
const server = {
  Name: "Branch",
  "IP Address": "10.0.0.1",
  Port: "389",
  "Username to Bind": "cn=o'brien",
  Password: "secret",
  "Search Domain Base DN": "ou=O'Brien",
};

test("a new server, and its sync", async ({ page, service, signIn }) => {
  await signIn("sue");
  await openSync(page);
  await section(page, "Authentication").getByRole("button", { name: "Add new" }).click();
  // A type that cannot be used yet only shows a notice, and another can still be chosen after it.
  await chooseType(page, "Google");
  await expect(dashboard(page)).toContainText("Type Currently Unavailable");
  await chooseType(page, "LDAP");
  const submit = dashboard(page).getByRole("button", { name: "Submit" });
  // Submitted empty on purpose: the form marks the missing port in red, and the log below holds a
  // single POST, so nothing was sent here.
  await submit.click();
  await expect(dashboard(page).getByLabel("Port")).toHaveCSS("border-color", "rgb(216, 43, 39)");
  await fill(page, server);
  // Enter in a field submits just as the button does.
  await dashboard(page).getByLabel("Port").press("Enter");
  await expect(dialog(page)).toContainText("Auth setup successful");
  const saved = await service.log("/auth/1/sync_auth_settings");
  // The body is form-encoded, so it is decoded before comparing. The whole list is compared: a
  // second request or an extra parameter would fail too.
  expect(saved.map(({ method, body }) => [method, Object.fromEntries(new URLSearchParams(body))])).toEqual([
    [
      "POST",
      {
        name: "Branch",
        ldap_host: "10.0.0.1",
        ldap_port: "389",
        dn_user: "cn=o'brien",
        dn_password: "secret",
        search_domain_base: "ou=O'Brien",
        type: "ldap",
      },
    ],
  ]);

  // Confirming leads straight on to the form of the sync, with the type fixed and the new server
  // already chosen.
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(page.locator("#syncType > button")).toBeDisabled();
  await expect(dashboard(page).locator(".ts-control")).toContainText("Branch");
  await fill(page, { "IP Address": "10.0.0.1", Port: "389", "Base DN": "dc=x", "Administrator Username": "sync" });
  await fill(page, { "Administrator Password": "secret" });
  await submit.click();
  await expect(dialog(page)).toContainText("Confirm authentication type");
  // The question comes before the request, so up to this point nothing may have reached the
  // service.
  expect(await service.log("/sync/1/sync_auth_settings")).toEqual([]);
  await dialog(page).getByRole("button", { name: "Cancel" }).click();
  // The form's own button reads Confirm by now. This press is on the form, and the next one
  // answers the dialog.
  await dashboard(page).getByRole("button", { name: "Confirm" }).click();
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(dialog(page)).toContainText("Sync setup successful");
  await dialog(page).getByRole("button", { name: "Got it" }).click();

  // The form of the sync stays open, and shows what is stored now.
  await expect(dashboard(page)).toContainText("Edit Sync");
  await expect(section(page, "Member attributes")).toBeVisible();
});

test("a server keeps what another administrator has saved, before its form was opened and afterwards", async ({
  page,
  service,
  signIn,
  elsewhere,
}) => {
  await signIn("sue");
  await openSync(page);
  // A second window with its own session. Both have loaded the lists before either of them saves.
  const other = await elsewhere("alan");
  await openSync(other);
  // The first server in the list is also the first in the stored settings, which the end of the
  // test reads.
  const edit = (window: Page) =>
    section(window, "Authentication").getByRole("button", { name: "Edit" }).first().click();
  await edit(other);
  await fill(other, { ...server, "IP Address": "10.0.0.9" });
  await dashboard(other).getByRole("button", { name: "Submit" }).click();
  await expect(dialog(other)).toContainText("successful");
  await edit(page);
  await expect(dashboard(page).getByLabel("IP Address")).toHaveValue("10.0.0.9");

  await dialog(other).getByRole("button", { name: "Got it" }).click();
  await edit(other);
  // Saved while the other form is open, which still holds 10.0.0.9.
  await fill(other, { "IP Address": "10.0.0.10", Password: "secret" });
  await dashboard(other).getByRole("button", { name: "Submit" }).click();
  await expect(dialog(other)).toContainText("successful");
  // Only the name is changed here, and the password is typed again. The address this form shows is
  // out of date and must not overwrite the newer one.
  await fill(page, { Name: "Head office", Password: "secret" });
  await dashboard(page).getByRole("button", { name: "Submit" }).click();
  await expect(dialog(page)).toContainText("successful");
  const { answer } = (await service.as("sue", "GET", "/sync_auth_settings")) as { answer: DirectorySyncSettings };
  expect(answer.auth_settings[0]).toMatchObject({
    name: "Head office",
    settings_hidden: { ldap_host: "10.0.0.10", search_domain_base: server["Search Domain Base DN"] },
  });
});

test("a sync gets its former address back in the form that is still open", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openSync(page);
  await section(page, "Sync").getByRole("button", { name: "Edit" }).click();
  // Read from the form before any change, as the value to return to.
  const former = await dashboard(page).getByLabel("IP Address").inputValue();
  for (const address of ["10.0.0.9", former]) {
    await fill(page, { "IP Address": address, "Administrator Password": "secret" });
    await page.getByLabel("Administrator Password").press("Enter");
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
    await dialog(page).getByRole("button", { name: "Got it" }).click();
    const { answer } = (await service.as("alan", "GET", "/sync_auth_settings")) as { answer: DirectorySyncSettings };
    expect(answer.sync_settings[0]?.main_settings).toMatchObject({ ad_host: address });
  }
});

test("a sync brings attributes into fields of the profiles", async ({ page, service, signIn }) => {
  await signIn("sue");
  await openSync(page);
  await section(page, "Sync").getByRole("button", { name: "Edit" }).click();
  const attributes = section(page, "Member attributes");
  // Opens the dialog for a new attribute and its list of fields, and returns the place where
  // job_title would be. It does not wait for it, so a caller can expect it to be there or to be
  // missing. The pattern is anchored to leave out fields that only contain the name.
  const offered = async () => {
    await attributes.getByRole("button", { name: "Add new" }).click();
    await dialog(page).locator(".ts-control").click();
    return offers(page).filter({ hasText: /^job_title$/ });
  };
  await (await offered()).click();
  // A quote and a tag in the name must show as text and not break the markup of the row.
  await dialog(page).getByLabel("AD attribute name").fill('l"><b>');
  await dialog(page).getByLabel("AD attribute name").press("Enter");
  await expect(attributes.locator("#attributeRows li")).toHaveText([/city/, /department/, /l"><b>\s*job_title/]);
  const title = await offered();
  // An empty result proves something only once the list is open, so another offer has to be
  // visible first. A field already in use is not offered twice.
  await expect(offers(page).first()).toBeVisible();
  await expect(title).toHaveCount(0);
  // Two presses, as both the open list and the dialog around it have to close.
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  await expect(dialog(page)).toBeHidden();
  // A part of the name is enough here, and only the new attribute begins with this letter.
  await attributes.getByRole("button", { name: "Remove l" }).click();
  await expect(attributes.locator("#attributeRows li")).toHaveCount(2);
  // Removing the attribute makes its field free again.
  await expect(await offered()).toBeVisible();
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");

  // The password is asked for each time.
  const submit = dashboard(page).getByRole("button", { name: "Submit" });
  await submit.click();
  await expect(page.getByLabel("Administrator Password")).toBeFocused();
  await fill(page, { "Administrator Password": "secret" });
  await submit.click();
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(dialog(page)).toContainText("Your settings have been saved.");
  // A single PUT: the attempt without a password sent nothing, and an existing sync is replaced,
  // not created again.
  expect((await service.log("/sync/1/sync_auth_settings")).map(({ method }) => method)).toEqual(["PUT"]);
});

test("a sync whose server is gone can still be saved", async ({ page, service, signIn }) => {
  const { answer } = (await service.as("sue", "GET", "/sync_auth_settings")) as { answer: object };
  // The lists and the form each read the settings.
  for (const _ of ["lists", "form"]) {
    // The rest of the answer stays real, so the sync still names a server that the list no longer
    // holds.
    await service.rule({ path: "/sync_auth_settings", json: { ...answer, auth_settings: [] } });
  }
  await signIn("sue");
  await openSync(page);
  await section(page, "Sync").getByRole("button", { name: "Edit" }).click();
  await expect(dashboard(page).locator(".ts-control")).toContainText("Removed server");
  await fill(page, { "Administrator Password": "secret" });
  await page.getByLabel("Administrator Password").press("Enter");
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(dialog(page)).toContainText("Your settings have been saved.");
});

test("a sync is paused and started", async ({ page, signIn }) => {
  await signIn("sue");
  await openSync(page);
  const sync = section(page, "Sync");
  // Pause has to come first, as the sync starts out active. The state is matched exactly, because
  // Active is also part of Inactive.
  for (const [action, state] of [
    ["Pause", "Inactive"],
    ["Start", "Active"],
  ] as const) {
    await sync.getByRole("button", { name: action }).click();
    await expect(sync.getByRole("img", { name: state, exact: true })).toBeVisible();
  }
});

test.describe("what the directory refuses", () => {
  // Refused requests make the browser log this error, so it is declared as expected.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("stays as it was typed, and its reason is text", async ({ page, service, signIn }) => {
    await signIn("sue");
    await openSync(page);
    await section(page, "Authentication").getByRole("button", { name: "Add new" }).click();
    await chooseType(page, "LDAP");
    await fill(page, { ...server, "IP Address": "bad.test" });
    await dashboard(page).getByRole("button", { name: "Submit" }).click();
    // If the reason were rendered as markup, the tags would be missing from the text.
    await expect(toast(page)).toContainText("Can't contact <b>bad.test</b>");
    await expect(page.getByLabel("Password")).toHaveValue("secret");
    // The next refusal comes as a server error with a message of its own, which must be shown just
    // as literally.
    await service.rule({ path: "/auth/1/sync_auth_settings", status: 500, json: { ldap_message: "No <i>room</i>" } });
    await dashboard(page).getByRole("button", { name: "Confirm" }).click();
    await expect(toast(page)).toContainText("No <i>room</i>");
    await expect(page.getByLabel("Name", { exact: true })).toHaveValue("Branch");

    await dashboard(page).getByRole("button", { name: "Back" }).click();
    await section(page, "Sync").getByRole("button", { name: "Edit" }).click();
    await fill(page, { "IP Address": "bad.test", "Administrator Password": "secret" });
    await dashboard(page).getByRole("button", { name: "Submit" }).click();
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
    // A refused sync is told in the dialog, whereas a refused server is told in a toast.
    await expect(dialog(page)).toContainText("Sync setup unsuccessful");
    await expect(dialog(page)).toContainText("Can't contact <b>bad.test</b>");
    await dialog(page).getByRole("button", { name: "Got it" }).click();
    // The form behind the dialog keeps even the password, so the member can correct the address
    // and try again.
    await expect(page.getByLabel("Administrator Password")).toHaveValue("secret");
  });
});
