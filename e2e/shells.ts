import type { Page } from "@playwright/test";

interface PhoneShellOptions {
  bundleId?: string;
  version?: string;
}

/** Opens the page's following addresses inside a phone shell. It keeps a record of what was asked of it. */
export async function inPhoneShell(
  page: Page,
  { bundleId = "com.brevanta.all", version = "4.10.0" }: PhoneShellOptions = {},
) {
  await page.addInitScript(
    ([packageName, shellVersion]) => {
      const calls: unknown[][] = [];
      const record =
        (name: string) =>
        (...values: unknown[]) => {
          calls.push([name, ...values]);
        };
      Object.assign(window, {
        shellCalls: calls,
        phoneShellRuntime: {
          build: { packageName, version: shellVersion },
          splashScreen: { show: record("splashScreen.show"), hide: record("splashScreen.hide") },
          browser: {
            open: (...values: unknown[]) => {
              record("browser.open")(...values);
              return { close: record("browser.close") };
            },
          },
        },
      });
      // The shell tells also those who listen after it was ready.
      let isReady = false;
      const listen = document.addEventListener.bind(document);
      document.addEventListener = ((type: string, listener: EventListener, options?: AddEventListenerOptions) => {
        listen(type, listener, options);
        if (type === "deviceready" && isReady) setTimeout(() => listener(new Event(type)));
      }) as typeof document.addEventListener;
      listen("DOMContentLoaded", () => {
        isReady = true;
        document.dispatchEvent(new Event("deviceready"));
      });
    },
    [bundleId, version],
  );
}

/** Opens the page's following addresses inside the desktop shell. */
export async function inDesktopShell(page: Page) {
  await page.addInitScript(() => {
    const agent = `${navigator.userAgent} electron/30.0.0`;
    Object.defineProperty(navigator, "userAgent", { get: () => agent });
    const calls: unknown[][] = [];
    const listeners: Record<string, ((event: unknown, payload: unknown) => void)[]> = {};
    Object.assign(window, {
      shellCalls: calls,
      /** Plays the shell's part: `shellSends("download-progress", { … })`. */
      shellSends: (channel: string, payload: unknown) => {
        for (const listener of listeners[channel] ?? []) listener({}, payload);
      },
      desktopShellChannel: {
        send: (channel: string, payload: unknown) => calls.push([channel, payload]),
        on: (channel: string, listener: () => void) => {
          listeners[channel] = [...(listeners[channel] ?? []), listener];
        },
      },
    });
  });
}

/** What the application asked of its shell: name of the operation or channel, then the values. */
export const shellCalls = (page: Page) =>
  page.evaluate(() => (window as unknown as { shellCalls: unknown[][] }).shellCalls);
