/*
 * Takes the sign-in form through its outcomes: refusals, a password asked for in a second step, a
 * reset link from a mail, name and password brought by a link, another provider, and a browser
 * that stores nothing. How the service answers is set beforehand with service.settings or
 * service.rule, and its log and questions show what the page really sent. The helpers find the
 * form's fields and the message above it; logIn fills and presses without waiting for an outcome,
 * so its callers check what follows.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, expectSignedIn, test } from "./harness.ts";

const name = (page: Page) => page.getByPlaceholder("Email or Username");
/**
 * An inexact match ignores case and takes parts of a text, so "Password" would also find "Confirm
 * your password", and a locator with two hits fails.
 */
const password = (page: Page) => page.getByPlaceholder("Password", { exact: true });
const message = (page: Page) => page.locator(".login-error-msg");

/**
 * The name matches by part and without regard to case, so it has to fit a single button on the
 * screen or the click fails.
 */
const press = (page: Page, button: string) => page.getByRole("button", { name: button }).click();

async function logIn(page: Page, typed: string, secret: string) {
  await name(page).fill(typed);
  await password(page).fill(secret);
  await press(page, "Log In");
}

test("a wrong password is said above the form, which keeps what was typed", async ({ page }) => {
  await page.goto("/");
  await logIn(page, "jane", "wrong");
  await expect(message(page)).toHaveText("Please enter a valid username/email and password");
  await expect(name(page)).toHaveValue("jane");
  await expect(password(page)).toHaveValue("wrong");
  await expect(password(page)).toBeFocused();
});

test("an app may ask for the password once it knows who comes", async ({ page, service }) => {
  await service.settings("two-step");
  await page.goto("/");
  await expect(password(page)).toBeHidden();
  await name(page).fill("jane");
  await press(page, "Log In");
  await expect(message(page)).toHaveText("Please enter your password");
  await expect(name(page)).toHaveValue("jane");

  // A refused password leads back to the first step: the name stays, the password field goes.
  await password(page).fill("wrong");
  await press(page, "Log In");
  await expect(message(page)).toHaveText("Please enter a valid username/email and password");
  await expect(password(page)).toBeHidden();
  await expect(name(page)).toHaveValue("jane");

  // The second step starts with an empty field, so the refused password is not carried over.
  await press(page, "Log In");
  await expect(password(page)).toHaveValue("");
  // Percent-decoding would turn pw%41 into pwA, so signing in succeeds only if the password is
  // passed on as typed.
  await password(page).fill("pw%41");
  await press(page, "Log In");
  await expectSignedIn(page, "Jane Roe");
});

test("a forgotten password is replaced through a link in a mail, which works once", async ({ page, service }) => {
  await page.goto("/");
  await name(page).fill("jane");
  await press(page, "Can't access your account?");
  await expect(name(page)).toHaveValue("jane");
  await expectAccessible(page);
  await press(page, "Send Password Reset");
  await expect(page.getByText("We have sent you an email")).toBeVisible();
  await press(page, "<< Return");
  await expect(name(page)).toHaveValue("jane");

  const [letter] = await service.outbox();
  const link = String(letter?.link);
  const repeated = page.getByPlaceholder("Confirm your password");
  // Opening the link leaves just the name in the address, where the form picks it up.
  await page.goto(link);
  await expect(page).toHaveURL("/?username=jane");
  await expect(message(page)).toHaveText("Choose a new password");
  await expect(page.getByPlaceholder("Email")).toHaveValue("jane");
  await password(page).fill("new secret");
  // The two differ in the case of one letter, so the comparison has to be exact.
  await repeated.fill("New secret");
  await press(page, "Submit");
  await expect(message(page)).toHaveText("The passwords do not match.");
  await expect(repeated).toHaveValue("New secret");
  // The mismatch is settled in the page: no PUT went out, and no account was looked up.
  expect((await service.log()).filter(({ method }) => method === "PUT")).toEqual([]);
  expect(await service.log("/auth_servers")).toEqual([]);

  await repeated.fill("new secret");
  await press(page, "Submit");
  await expectSignedIn(page, "Jane Roe");

  // The client's own page would go on asking, without keys.
  await page.goto("/__test/outbox");
  // Drops the session that the first use created, so the link is opened a second time by somebody
  // who is signed out.
  await page.evaluate(() => {
    localStorage.clear();
    sessionStorage.clear();
  });
  // The spent link still opens the form. That it has expired comes out on submitting, together
  // with the way to ask for a new one.
  await page.goto(link);
  await password(page).fill("third");
  await repeated.fill("third");
  await press(page, "Submit");
  await expect(message(page)).toHaveText("This password reset link has expired. Please request a new one.");
  await expect(page.getByRole("button", { name: "Send Password Reset" })).toBeVisible();
});

test("a link for a new password works where somebody else is still signed in", async ({ page, service, signIn }) => {
  // The mail is ordered directly from the service, so the browser holds nothing of Jane's when
  // Alan signs in.
  await service.as("jane", "GET", "/login.json?reset_request=jane");
  const [letter] = await service.outbox();
  await signIn("alan");
  await page.goto(String(letter?.link));
  await password(page).fill("new secret");
  await page.getByPlaceholder("Confirm your password").fill("new secret");
  await press(page, "Submit");
  await expectSignedIn(page, "Jane Roe");
  // A changed name alone would not show that the rights were renewed as well, so the client's
  // state is asked too.
  expect(await page.evaluate(() => ZELTO.userSettingsUtils.isAppAdmin())).toBe(false);
});

test("a link can bring name and password, and the password does not stay in the address", async ({ page, service }) => {
  // Holding the look-up stops the sign-in midway, so the address is checked before the service has
  // answered.
  await service.rule({ path: "/auth_servers/1/login.json", hold: "look-up" });
  await page.goto("/?email=jane%40acme.test&password=pw%41&x=1");
  await expect(page).toHaveURL("/?email=jane%40acme.test&x=1");
  // Some browsers count their own first page.
  expect(await page.evaluate(() => history.length)).toBeLessThanOrEqual(2);
  await service.release("look-up");
  await expectSignedIn(page, "Jane Roe");
  // The first address with "login" in it is the look-up of the account, and the second is the
  // sign-in itself.
  const [, signIn] = (await service.questions()).filter(({ address }) => address.includes("login"));
  expect(JSON.parse(signIn?.body ?? "")).toMatchObject({ username: "jane@acme.test", password: "pw%41" });
  expect(signIn?.headers).not.toHaveProperty("x-requested-with");
});

test("an account of another provider leaves for it, and comes back signed in", async ({ page, service }) => {
  // Starts away from the front page, so that the return to the same address can be told from a
  // plain start.
  await page.goto("/bookmarks/0/posts");
  await logIn(page, "gus", "wrong & wrong");
  await expect(page.getByRole("heading", { name: "Identity provider" })).toBeVisible();
  // Even a wrong password is handed over, as the provider asks for it itself. An & left unescaped
  // in a form body would begin another field, so the value must arrive whole and with two parts.
  const [sent] = await service.log("/login");
  expect(sent).toMatchObject({ method: "POST", address: "/login", parts: ["username", "password"] });
  expect(sent?.body).toContain("wrong & wrong");
  await password(page).fill("test");
  await press(page, "Sign in");
  await expectSignedIn(page, "Gus Gogh");
  await expect(page).toHaveURL("/bookmarks/0/posts");
});

test("what the app has to say stands above the form, whatever is pressed", async ({ page, service }) => {
  await service.settings({ error: "Closed <b>today</b>" });
  // Init scripts run before those of the page, so the listener is there for the first drawing too.
  await page.addInitScript(() => {
    const drawn: string[] = [];
    Object.assign(window, { drawn });
    document.addEventListener("finishedMainAppInit", ({ type }) => drawn.push(type));
  });
  const drawings = () => page.evaluate(() => (window as unknown as { drawn: string[] }).drawn.length);
  await page.goto("/");
  // The tags must be readable as text. Taken as markup, the line would read "Closed today".
  await expect(message(page)).toHaveText("Closed <b>today</b>");
  await press(page, "Can't access your account?");
  await expect(password(page)).toBeVisible();
  // The message renews the state that the view draws: it must not go round in circles.
  const before = await drawings();
  // An endless redraw can only be seen over time, so the count is compared after a short pause.
  await page.waitForTimeout(200);
  expect(await drawings()).toBe(before);
});

test("a refused sign-in says why", async ({ page, service, expectedErrors }) => {
  expectedErrors.push(/status of (403|500)/);
  await page.goto("/");
  // The first answer brings a message of its own, which is shown; the second brings none, so the
  // general text stands in.
  for (const [answer, text] of [
    [{ status: 403, json: { errors: [{ message: "Your account is locked." }] } }, "Your account is locked."],
    [{ status: 500, json: {} }, "Something went wrong"],
  ] as const) {
    await service.rule({ method: "POST", path: "/login.json", ...answer });
    await logIn(page, "peter", "test");
    await expect(message(page)).toContainText(text);
  }
});

test("a page in place of an answer is a failure, and the next try works", async ({ page, service }) => {
  await service.rule({ path: "/auth_servers/1/login.json", text: "<img src=x onerror=alert(1)>" });
  await page.goto("/");
  await logIn(page, "peter", "test");
  await expect(toast(page)).toContainText("Something went wrong");
  // The rule is used up by the first look-up, so pressing again, without typing anew, gets the
  // real answer.
  await press(page, "Log In");
  await expectSignedIn(page, "Peter Plain");
  await expect(toast(page)).toHaveCount(1);
});

test("keys that the service keeps in cookies of this host alone end with the session", async ({
  page,
  context,
  address,
  expectedErrors,
}) => {
  expectedErrors.push(/401/);
  await page.goto("/");
  await context.addCookies(["shared_key", "session_key"].map((key) => ({ name: key, value: "old", url: address })));
  // The page reloads once, and stays signed out.
  await page.goto("/loops/12/posts");
  await expect(name(page)).toBeVisible();
  // Cookies left behind would be sent again with the next load and refused again.
  expect(await context.cookies()).toEqual([]);
});

test("who lets the browser store nothing is told so", async ({ page }) => {
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException("Blocked", "SecurityError");
    };
    // The getters throw as soon as a store is touched, before anything is read or written. Cookies
    // fail differently: writing is silently ignored and reading gives nothing, so no error tells
    // of it.
    for (const store of ["localStorage", "sessionStorage"]) Object.defineProperty(window, store, { get: refuse });
    Object.defineProperty(document, "cookie", { get: () => "", set: () => {} });
  });
  await page.goto("/");
  await logIn(page, "jane", "pw%41");
  await expect(message(page)).toContainText("Your browser stores no data for this app.");
  await expect(password(page)).toBeFocused();
});

test.describe("in a phone's browser", () => {
  // Only the user agent marks this browser as a phone's.
  test.use({
    userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/124.0.0.0 Mobile Safari/537.36",
  });

  test("joining is left to the phone app, and what was typed stays", async ({ page, service }) => {
    await page.goto("/");
    await press(page, "<< Back");
    await press(page, "Join Now");
    await page.getByPlaceholder("Email").fill("ida@home.test");
    await password(page).fill("secret");
    await page.getByPlaceholder("Confirm your password").fill("secret");
    // With the box unticked the same button brings no notice; ticked, it does.
    await press(page, "Join Now");
    await expect(toast(page)).toBeHidden();
    await page.getByRole("checkbox").check();
    await press(page, "Join Now");
    await expect(toast(page)).toContainText("Please use the phone app to join.");
    await expect(password(page)).toHaveValue("secret");
    // Joining is turned away in the page, without a request to the service.
    expect(await service.log("/plugincore")).toEqual([]);
  });
});
