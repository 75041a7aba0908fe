/*
 * Plays how somebody gets from a freshly opened app to the sign-in of their organisation, first in
 * a desktop shell and then in a phone shell. The desktop journeys look the app up by an email
 * address, while the phone journeys start with the organisation already stored. The other apps are
 * served by routes and the shells are imitated, so the tests read what the client asked of its
 * shell and send the shell's events themselves. Both have to be set up before the first page is
 * opened.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, expectSignedIn, test } from "./harness.ts";
import { inDesktopShell, inPhoneShell, serveApps, shellCalls, shellSends } from "./shells.ts";

const name = (page: Page) => page.getByPlaceholder("Email or Username");
const message = (page: Page) => page.locator(".login-error-msg");
const press = (page: Page, button: string) => page.getByRole("button", { name: button }).click();

async function find(page: Page, address: string) {
  await name(page).fill(address);
  await press(page, "Find My App");
}

// Hooks of the file run before those of a group, so the apps are already served when the desktop
// group opens its page.
test.beforeEach(async ({ page, address }) => {
  await serveApps(page, address);
});

test.describe("in the desktop app", () => {
  test.beforeEach(async ({ page }) => {
    await inDesktopShell(page);
    await page.goto("/");
  });

  test("members find their app by their email address, and sign in there", async ({ page, service }) => {
    // Waiting for the buttons makes sure that the page is drawn before the next check, which looks
    // only once.
    await expect(page.locator(".login-button")).toHaveCount(3);
    expect(await service.questions()).toEqual([]);
    await press(page, "Log In");
    await find(page, "none@apps.test");
    await expect(message(page)).toContainText("Sorry, we could not find your app.");

    await find(page, "two@apps.test");
    await expect(page.getByText("Select your main Brevanta URL")).toBeVisible();
    await expectAccessible(page);
    await press(page, "<< Back");
    await expect(name(page)).toHaveValue("two@apps.test");

    await find(page, "one@apps.test");
    await expect(page.getByRole("img", { name: "Acme" })).toBeVisible();
    await expect(name(page)).toHaveValue("one@apps.test");
    // Finding the app must not yet ask how the member signs in.
    expect(await service.log("/auth_servers")).toEqual([]);
    await name(page).fill("peter");
    await page.getByPlaceholder("Password").fill("test");
    await press(page, "Log In");
    await expectSignedIn(page, "Peter Plain");
  });

  test("members of several apps go on in the one that they pick", async ({ page, service }) => {
    await press(page, "Log In");
    await find(page, "two@apps.test");
    // The rule has to stand before Acme is picked, because the pick itself starts the sign-in with
    // the email address that is already known.
    await service.rule({ path: "/auth_servers/1/login.json", json: { auth_servers: [{ type: "offsite" }] } });
    await press(page, "Acme(acme.test)");
    await expect(message(page)).toHaveText("Please see SSO window for login");
    await press(page, "<< Back");
    await press(page, "Beta(beta.test)");
    await expect(message(page)).toHaveText("Please enter a valid username/email and password");
    await expect(name(page)).toHaveValue("two@apps.test");
    expect(await page.evaluate(() => ZELTO.y.getMainDomain())).toBe("https://beta.test");
    // Skips the first logged request. In the second the address has to be encoded, with %40 for
    // the @.
    const [, lookUp] = await service.log("/auth_servers");
    expect(lookUp?.address).toContain("usercheck=two%40apps.test&");
  });

  test.describe("when the found app does not answer", () => {
    // The requests that fail on purpose make the browser log this message, which is expected in
    // this group only.
    test.use({ expectedErrors: [/Failed to load resource/] });

    test("the list of several comes back", async ({ page }) => {
      await press(page, "Log In");
      await find(page, "two@apps.test");
      await page.route("https://beta.test/app_settings.json", (route) => route.abort());
      await press(page, "Beta(beta.test)");
      await expect(toast(page)).toContainText("Weak network connection");
      // Acme can be pressed without a new search, which shows that the list is back after Beta
      // failed.
      await press(page, "Acme(acme.test)");
      await expect(page.getByPlaceholder("Password")).toBeVisible();
    });

    test("the search says that it failed", async ({ page }) => {
      await press(page, "Log In");
      // The route comes before the search, because with a single app the search goes on to fetch
      // its settings at once.
      await page.route("https://acme.test/app_settings.json", (route) => route.abort());
      await find(page, "one@apps.test");
      await expect(message(page)).toContainText("Sorry, we could not find your app.");
      await expect(name(page)).toHaveValue("one@apps.test");
      await expect(toast(page)).toContainText("Weak network connection");
    });

    test("an answer without settings is no sign-in form", async ({ page }) => {
      await press(page, "Log In");
      // Unlike an aborted request this one is answered, so the toast speaks of something wrong and
      // not of a weak network.
      await page.route("https://acme.test/app_settings.json", (route) =>
        route.fulfill({ status: 500, json: { error: "Out of order" } }),
      );
      await find(page, "one@apps.test");
      await expect(message(page)).toContainText("Sorry, we could not find your app.");
      await expect(toast(page)).toContainText("Something went wrong");
      // An app that could not be opened must not remain the one that the client talks to.
      expect(await page.evaluate(() => ZELTO.y.getMainDomain())).not.toBe("https://acme.test");
    });
  });

  test("somebody without an app reads about it, and asks for access", async ({ page, service }) => {
    await press(page, "About Us");
    await expect(page.getByRole("link", { name: "+1 555 0100" })).toHaveAttribute("href", "tel:+15550100");
    await press(page, "<< Back");
    await press(page, "Get Access");
    await page.getByPlaceholder("Name").fill("Ida");
    await page.getByPlaceholder("Email").fill("ida@home.test");
    await press(page, "Submit");
    await expect(message(page)).toHaveText("Thank you! We will be in contact shortly.");
    // The list has to have exactly this one entry. The field that was not filled in arrives as an
    // empty string.
    expect(await service.outbox()).toMatchObject([{ name: "Ida", email: "ida@home.test", helpWords: "" }]);
  });

  test("the organisation's own sign-in page opens in a browser", async ({ page }) => {
    await press(page, "Log In");
    await find(page, "one@apps.test");
    await name(page).fill("gus");
    await page.getByPlaceholder("Password").fill("a&b");
    await press(page, "Log In");
    await expect(message(page)).toHaveText("Please see SSO window for login");
    // The password a&b has to appear as a%26b: a bare & would end the value after the a and begin
    // another parameter.
    const url =
      "https://acme.test/login.html?method=post&username=gus&password=a%26b&tmpnativebackloadurl=reloaddesktop";
    expect(await shellCalls(page)).toContainEqual(["open-new-browser-for-sso", { url }]);
    await press(page, "<< Back");
    await expect(name(page)).toHaveValue("gus");
  });
});

test.describe("in a phone app", () => {
  /** Stores which organisation the phone app belongs to. The browser's own first page has no storage. */
  const belongTo = (page: Page, address: string) =>
    page.addInitScript((domain) => {
      // This runs before the page's own scripts at each load, so the client knows its organisation
      // from the start, also after a reload.
      if (self.origin !== "null") localStorage.setItem("main_domain", domain);
    }, address);

  // Returns only once the client says that it waits for the sign-in window. Before that, the
  // shell's events could come too early and its list of calls could still be empty.
  const signInAsSam = async (page: Page, address: string) => {
    await belongTo(page, address);
    await page.goto("/");
    await press(page, "Log In");
    await name(page).fill("saml");
    await page.getByPlaceholder("Password").fill("test");
    await press(page, "Log In");
    await expect(message(page)).toHaveText("Please see SSO window for login");
  };

  test("the keys come from the window of the sign-in page, and from nobody else", async ({
    page,
    address,
    service,
  }) => {
    await inPhoneShell(page, { bundleId: "test.acme.app" });
    await signInAsSam(page, address);
    const keys = await service.session("saml");
    // These are the right keys from a wrong origin. The later message differs in its origin alone,
    // so nothing else can explain why one is refused and the other accepted.
    await shellSends(page, "browser.message", { data: keys, origin: "https://elsewhere.test" });
    // Closing the window ends the waiting. As no keys were accepted until then, the sign-in counts
    // as failed.
    await shellSends(page, "browser.exit");
    await expect(message(page)).toHaveText("External signin page failed. Please contact your authentication provider.");
    // Name and password are not typed again, so the form must have kept them.
    await press(page, "Log In");
    await expect(message(page)).toHaveText("Please see SSO window for login");
    await shellSends(page, "browser.message", { data: keys, origin: address });
    await expectSignedIn(page, "Sam Saml");
  });

  test("an older one sends the member to the phone's browser", async ({ page, address }) => {
    await inPhoneShell(page, { bundleId: "test.acme.app", version: "3.9.9" });
    await signInAsSam(page, address);
    // If the shell was never asked, the empty list leaves both values undefined and the comparison
    // below fails readably.
    const [, url, target] = (await shellCalls(page)).find(([call]) => call === "browser.open") ?? [];
    expect([url, target]).toEqual([
      `${address}/login.html?method=post&username=saml&password=test&tmpnativebackloadurl=testacmeapp&brevantaNativeLogin=yes`,
      "_system",
    ]);
  });

  test("somebody new joins, or hears why not", async ({ page, address }) => {
    await inPhoneShell(page, { bundleId: "test.acme.app" });
    await belongTo(page, address);
    await page.goto("/");
    // The first press opens the form and the last one sends it. The password needs an exact match,
    // since the placeholder of its confirmation contains the same word.
    const join = async (email: string) => {
      await press(page, "Join Now");
      await page.getByPlaceholder("Email").fill(email);
      await page.getByPlaceholder("Password", { exact: true }).fill("secret");
      await page.getByPlaceholder("Confirm your password").fill("secret");
      await page.getByRole("checkbox").check();
      await press(page, "Join Now");
    };
    await join("peter@acme.test");
    await expect(message(page)).toHaveText("This email address has an account already.");
    await expect(name(page)).toHaveValue("peter@acme.test");
    // The refusal ended at the sign-in form, so a new start is needed to get back to the first
    // button.
    await page.reload();
    await join("ida@home.test");
    await expectSignedIn(page, "ida");
  });
});
