import AxeBuilder from "@axe-core/playwright";
import { type BrowserContext, type BrowserContextOptions, test as base, expect, type Page } from "@playwright/test";
import { preview } from "vite";
import { DEFAULT_THEME } from "../app/theme/defaultTheme.ts";
import { launchChromium } from "../scripts/browsers.js";
import { isComplaint, prepareFirefox, reasonToSkip } from "./firefox.ts";
import { TestService } from "./service.ts";

export { expect };

interface Fixtures {
  service: TestService;
  /** Signs a member in before the page is opened: `await signIn("peter")`. */
  signIn: (alias: string) => Promise<void>;
  /** Opens another browser in which a member is signed in. It closes with the test. */
  elsewhere: (alias: string, options?: BrowserContextOptions) => Promise<Page>;
  /** Errors that a test provokes on the console: any other one fails it. */
  expectedErrors: RegExp[];
  /** Opens a part of the client by itself, without its screen; see `e2e/workbench`. */
  workbench: (name: string) => Promise<void>;
  cleanConsole: undefined;
  playable: undefined;
}

async function storeKeys(page: Page, keys: Record<string, string>): Promise<void> {
  // Any address of the origin gives access to its storage; this one starts no application.
  await page.goto("/__test/outbox");
  await page.evaluate((entries) => {
    for (const [name, value] of Object.entries(entries)) localStorage.setItem(name, value);
  }, keys);
}

/** After each third press the page is at work for longer than a tap may last. */
function workAfterPresses(): void {
  let presses = 0;
  const work = () => {
    const end = performance.now() + 600;
    while (performance.now() < end);
  };
  document.addEventListener("pointerdown", () => ++presses % 3 === 0 && setTimeout(work), true);
}

export const test = base.extend<Fixtures, { address: string }>({
  /** Each worker has a service of its own. */
  address: [
    // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
    async ({}, use, { parallelIndex }) => {
      const port = Number(process.env.TEST_PORT ?? 4100) + parallelIndex;
      const server = await preview({ preview: { port, strictPort: true }, logLevel: "error" });
      await use(`http://localhost:${port}`);
      await server.close();
    },
    { scope: "worker" },
  ],

  baseURL: async ({ address }, use) => use(address),

  playable: [
    async ({ browserName }, use, { title, skip }) => {
      const reason = browserName === "firefox" && reasonToSkip(title);
      skip(Boolean(reason), String(reason));
      await use(undefined);
    },
    { auto: true },
  ],

  browser: [
    async ({ browser, browserName }, use) => {
      if (browserName === "firefox") prepareFirefox(browser);
      await use(browser);
    },
    { scope: "worker" },
  ],

  page: async ({ page }, use) => {
    if (process.env.LATENESS) await page.addInitScript(workAfterPresses);
    await use(page);
  },

  service: [
    async ({ address }, use) => {
      const service = new TestService(address);
      await service.reset();
      await use(service);
    },
    { auto: true },
  ],

  signIn: async ({ page, service }, use) =>
    use(async (alias) => storeKeys(page, { ...(await service.session(alias)) })),

  elsewhere: async ({ browser, baseURL, viewport, service }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async (alias, options) => {
      const context = await browser.newContext({ baseURL, viewport, ...options });
      contexts.push(context);
      const page = await context.newPage();
      await storeKeys(page, { ...(await service.session(alias)) });
      return page;
    });
    // A window that stays open would go on asking the service, which the next test has to itself.
    await Promise.all(contexts.map((context) => context.close()));
  },

  workbench: async ({ page, context, browserName }, use) => {
    const files = "test-results/workbench";
    // The page comes out of the test itself, so the browser takes the service for a stranger on the local network.
    if (browserName === "chromium") await context.grantPermissions(["local-network-access"]);
    await page.route("/workbench/**", (route) => {
      const path = new URL(route.request().url()).pathname.replace("/workbench/", "");
      return route.fulfill({ path: `${files}/${path || "e2e/workbench/index.html"}` });
    });
    await use(async (name) => {
      await page.goto(`/workbench/#${name}`);
      await page.locator("#workbench > *").first().waitFor({ state: "attached" });
    });
  },

  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
  expectedErrors: async ({}, use) => use([]),

  cleanConsole: [
    async ({ page, expectedErrors }, use) => {
      const errors: string[] = [];
      page.on("pageerror", ({ stack, message }) => {
        const text = stack ?? message;
        if (!isComplaint(text)) errors.push(text);
      });
      page.on("console", (message) => {
        if (message.type() === "error") errors.push(`${message.text()} ${message.location().url}`);
      });
      await use(undefined);
      expect(errors.filter((text) => !expectedErrors.some((expected) => expected.test(text)))).toEqual([]);
    },
    { auto: true },
  ],
});

/** For `test.use`: a browser without the switch that changes the order in which a page ends. */
export const membersBrowser = process.env.BROWSER === "firefox" ? {} : { launchOptions: launchChromium() };

/** Waits until the signed-in client has started and drawn its first address. */
export const started = (page: Page) => page.waitForFunction(() => window.ZELTO?.y.isRun);

/** Opens the sign-in view; its title comes before the form does. */
export async function openSignIn(page: Page, address = "/"): Promise<void> {
  await page.goto(address);
  await page.locator("form").first().waitFor();
}

/** Opens the signed-in client at an address. */
export async function openApp(page: Page, address: string): Promise<void> {
  await page.goto(address);
  await started(page);
  // Only a connected page gets news. Journeys that hold the first list go on without.
  const isConnected = () => {
    const { socket } = ZELTO.webSocketController;
    return socket !== false && socket.connected;
  };
  await page.waitForFunction(isConnected, undefined, { timeout: 3000 }).catch(() => {});
}

/** The link to a room in the menu. */
export const inMenu = (page: Page, name: string) => page.getByRole("navigation").getByRole("link", { name });

/** Goes to another address inside the client, as its own links do. */
export const navigate = (page: Page, path: string) =>
  page.evaluate((address) => ZELTO.appRouter.navigate(address, { trigger: true }), path);

/** The system's own backgrounds with white text: secondary and deleting buttons, counts, tags, initials. */
const givenGrounds = ["#898989", "#ff4500", "#777777", "#878787", ...DEFAULT_THEME.color.indexedBackgrounds];

/**
 * Fails on serious findings, apart from the contrast on the organisation's own colour: the system chooses that text.
 */
export async function expectAccessible(page: Page): Promise<void> {
  const themeColor = await page.evaluate(() => document.documentElement.style.getPropertyValue("--theme-color-a"));
  // Elements that are still fading in have no contrast yet.
  await page.evaluate(() => {
    const ending = document
      .getAnimations()
      .filter(({ effect }) => Number.isFinite(effect?.getComputedTiming().endTime));
    return Promise.allSettled(ending.map(({ finished }) => finished)).then(() => {});
  });
  const given = [...givenGrounds, themeColor].map((colour) => colour.toLowerCase());
  const { violations } = await new AxeBuilder({ page }).analyze();
  const findings = violations
    .filter(({ impact }) => impact === "serious" || impact === "critical")
    .flatMap(({ id, nodes }) => nodes.map(({ html, any }) => ({ id, html, background: any[0]?.data?.bgColor })))
    .filter(({ id, background }) => id !== "color-contrast" || !given.includes(background));
  expect(findings).toEqual([]);
}

/** Waits until this member is in the app. */
export async function expectSignedIn(page: Page, name: string): Promise<void> {
  await expect(page.locator("#client")).toBeVisible();
  await expect.poll(() => page.evaluate(() => ZELTO.store.getState().userSettings.display_user_name)).toBe(name);
}

/** A time zone in which it is about noon now: in it, records that are a few hours old are of today. */
export const zoneAtNoon = (): string => {
  const ahead = 12 - new Date().getUTCHours();
  return `Etc/GMT${ahead > 0 ? "-" : "+"}${Math.abs(ahead)}`;
};
