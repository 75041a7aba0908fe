/*
 * Plays the phone and desktop shells by placing globals in the page before the application's own
 * scripts run. Both shells publish the same pair: `shellCalls`, a growing record of what the
 * application asked, and `shellSends`, which passes an event to the application's listeners. Tests
 * reach these through `page.evaluate`. The scripts run again for each new document, so a shell
 * must be installed before the page is opened, and its record starts empty after each load. Apart
 * from that, requests for two organisations' hosts can be forwarded to the service.
 */
import type { Page } from "@playwright/test";
import type { DeviceFile, PhoneShellRuntime } from "../app/_helpers/phoneShell.ts";

/**
 * Whatever is left out here gets its default in `inPhoneShell`, so `playPhone` receives a complete
 * set.
 */
interface PhoneShellOptions {
  bundleId?: string;
  version?: string;
  system?: "iOS" | "Android";
  /** Plug-ins that this shell does not have. */
  without?: (keyof PhoneShellRuntime)[];
}

/**
 * A `never` payload lets listeners with any parameter type be stored together; the price is the
 * cast where they are called.
 */
type Listener = (payload: never) => void;

/** Runs in the page: a phone with pictures on it, whose uploads reach the service. */
function playPhone({ bundleId, version, system, without }: Required<PhoneShellOptions>): void {
  // The page's `shellCalls` is this very array, so later pushes show up there.
  const calls: unknown[][] = [];
  const listeners: Record<string, Listener[]> = {};
  // File address to content, shared by camera, recorder, uploads, files and opener: what one
  // stores, another can read.
  const stored = new Map<string, Blob>();

  /** Keeps an operation's name and values, and then performs it. */
  const noted =
    <Values extends unknown[], Result>(name: string, perform: (...values: Values) => Result) =>
    (...values: Values): Result => {
      // Noted before it is performed, so an operation that throws is on record too. Parts of the
      // runtime not wrapped in `noted`, such as adding listeners or reading and writing files,
      // leave no trace.
      calls.push([name, ...values]);
      return perform(...values);
    };
  const nothing = () => {};
  const done = async () => {};
  const listen = (source: string) => (event: string, listener: Listener) => {
    // The key joins plug-in and event, as in "push.notification". A new array replaces the old
    // one, so a listener added while `say` is looping is not called in that round.
    listeners[`${source}.${event}`] = [...(listeners[`${source}.${event}`] ?? []), listener];
  };
  const say = (name: string, payload?: unknown) => {
    // With no listener the event is lost; nothing is kept for those who come later.
    for (const listener of listeners[name] ?? []) listener(payload as never);
  };

  const picture = (name: string) => {
    const fullPath = `file:///pictures/${name}`;
    // The content is the picture's own name, so a test can recognise it wherever the bytes arrive.
    stored.set(fullPath, new Blob([name]));
    return fullPath;
  };
  // Photos and videos share the count: a photo followed by a video gives "photo 1.jpg" and "video
  // 2.mp4".
  let taken = 0;

  const runtime: PhoneShellRuntime = {
    platform: system === "iOS" ? "ios" : "android",
    device: { platform: system, version: "17.2", uuid: "device-1", model: "Model 1" },
    build: { packageName: bundleId, version },
    app: { exit: noted("app.exit", nothing) },
    splashScreen: { show: noted("splashScreen.show", nothing), hide: noted("splashScreen.hide", nothing) },
    statusBar: {
      setOverlay: noted("statusBar.setOverlay", nothing),
      setColor: noted("statusBar.setColor", nothing),
      setText: noted("statusBar.setText", nothing),
    },
    orientation: { lock: noted("orientation.lock", nothing) },
    browser: {
      open: noted("browser.open", () => ({
        run: noted("browser.run", nothing),
        on: listen("browser"),
        close: noted("browser.close", () => say("browser.exit")),
      })),
    },
    camera: { takePicture: noted("camera.takePicture", async () => picture(`photo ${++taken}.jpg`)) },
    recorder: {
      recordVideo: noted("recorder.recordVideo", async () => {
        const name = `video ${++taken}.mp4`;
        return [{ fullPath: picture(name), name, type: "video/mp4" } satisfies DeviceFile];
      }),
    },
    fileTransfer: {
      upload: noted("fileTransfer.upload", (file, address, { fileKey, fileName, params, headers }, reports) => {
        const body = new FormData();
        // An address that was never stored is uploaded as an empty file instead of failing.
        body.append(fileKey, stored.get(file) ?? new Blob(), fileName);
        for (const [name, value] of Object.entries(params)) body.append(name, value);
        const request = new XMLHttpRequest();
        request.open("POST", address);
        // Devices send this header, but browsers let no page set it.
        for (const [name, value] of Object.entries({ ...headers, Connection: undefined })) {
          // The undefined `Connection` overrides the one passed in and is skipped here; otherwise
          // it would be sent as the text "undefined".
          if (value !== undefined) request.setRequestHeader(name, String(value));
        }
        request.upload.onprogress = ({ loaded, total }) => reports.progress({ loaded, total });
        request.onload = () => {
          // A refusal by the service still arrives as a load, so the status decides: 200 is a
          // success, while 404 or 500 is reported as "refused" with its number. The two failures
          // below have no status.
          if (request.status < 300) reports.success({ response: request.responseText });
          else reports.failure({ code: "refused", status: request.status });
        };
        request.onerror = () => reports.failure({ code: "no connection" });
        request.onabort = () => reports.failure({ code: "aborted" });
        request.send(body);
        // Aborting leads to `onabort`, so the application hears of it as a failure with the code
        // "aborted".
        return { abort: noted("fileTransfer.abort", () => request.abort()) };
      }),
    },
    files: {
      open: noted("files.open", async (storage) => ({
        file: async (name: string) => {
          const address = `file:///${storage}/${name}`;
          // Asking for a file creates it empty, so reading it before any write gives zero bytes.
          if (!stored.has(address)) stored.set(address, new Blob());
          return {
            localAddress: address,
            nativeAddress: address,
            read: async () => (stored.get(address) ?? new Blob()).arrayBuffer(),
            write: async (data: Blob | ArrayBuffer) => {
              // Writing replaces the whole content; nothing is appended.
              stored.set(address, new Blob([data]));
            },
          };
        },
      })),
    },
    opener: {
      open: noted("opener.open", async (address) => {
        const text = await stored.get(address)?.text();
        // Compared with undefined because an empty file gives "", which may be opened.
        if (text === undefined) throw new Error("No such file");
        // A second entry, after the one for "opener.open", holds the file's text, so a test can
        // check what was opened and not just where it lay.
        calls.push(["opened", text]);
      }),
    },
    network: { connection: "wifi" },
    dialogs: { confirm: noted("dialogs.confirm", async (text, title) => (confirm(`${title}: ${text}`) ? 2 : 1)) },
    push: {
      start: noted("push.start", () => ({
        on: listen("push"),
        setBadge: noted("push.setBadge", nothing),
        readPermission: async () => true,
      })),
    },
    manifestUpdate: {
      fetch: noted("manifestUpdate.fetch", done),
      readVersion: noted("manifestUpdate.readVersion", done),
    },
    releaseUpdate: { synchronise: noted("releaseUpdate.synchronise", done) },
  };
  // The key itself goes, so the application finds no such plug-in at all.
  for (const plugin of without) delete runtime[plugin];
  Object.assign(window, { shellCalls: calls, shellSends: say, phoneShellRuntime: runtime });

  // The shell also tells listeners that are added after it was ready.
  let isReady = false;
  // The browser's own method is kept for use inside its replacement, and bound because it fails
  // without `document` as its `this`.
  const add = document.addEventListener.bind(document);
  document.addEventListener = ((type: string, listener: EventListener, options?: AddEventListenerOptions) => {
    add(type, listener, options);
    // A listener that comes too late gets an event of its own, but only after `addEventListener`
    // has returned.
    if (type === "deviceready" && isReady) setTimeout(() => listener(new Event(type)));
  }) as typeof document.addEventListener;
  add("DOMContentLoaded", () => {
    // Set before the event is sent: a listener added by another during the event misses it, and is
    // then served by the timer instead.
    isReady = true;
    document.dispatchEvent(new Event("deviceready"));
  });
}

/** Opens the page's following addresses inside a phone shell. It keeps a record of what was asked of it. */
export const inPhoneShell = (page: Page, options: PhoneShellOptions = {}) =>
  page.addInitScript(playPhone, {
    bundleId: "com.brevanta.all",
    version: "4.10.0",
    system: "Android",
    without: [],
    ...options,
  } satisfies Required<PhoneShellOptions>);

/** Opens the page's following addresses inside the desktop shell. */
export async function inDesktopShell(page: Page) {
  // This function is sent to the page as text, so it can use nothing from the module around it.
  await page.addInitScript(() => {
    // Read before the property is replaced; reading it inside the getter would call the getter
    // without end.
    const agent = `${navigator.userAgent} electron/30.0.0`;
    Object.defineProperty(navigator, "userAgent", { get: () => agent });
    const calls: unknown[][] = [];
    const listeners: Record<string, ((event: unknown, payload: unknown) => void)[]> = {};
    Object.assign(window, {
      shellCalls: calls,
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

/**
 * The names must match those that both shells assign to `window`, as the casts below hide any
 * difference from the compiler.
 */
interface Shell {
  shellCalls: unknown[][];
  shellSends(name: string, payload: unknown): void;
}

/** What the application asked of its shell: name of the operation or channel, then the values. */
export const shellCalls = (page: Page) => page.evaluate(() => (window as unknown as Shell).shellCalls);

/**
 * Plays the shell's part: a channel of the desktop shell, or an event of a phone's plug-in ("push.notification",
 * "browser.message").
 */
export const shellSends = (page: Page, name: string, payload?: unknown) =>
  page.evaluate(([event, value]) => (window as unknown as Shell).shellSends(event, value), [name, payload] as const);

/** Serves the organisations' apps at addresses of their own, where pages in a shell ask for them. */
export const serveApps = (page: Page, address: string) =>
  page.route(/^https:\/\/(acme|beta)\.test\//, async (route) => {
    const request = route.request();
    const { pathname, search } = new URL(request.url());
    // The route's own fetch now and then keeps a second request to "localhost" waiting for five seconds.
    const response = await fetch(address + pathname + search, {
      method: request.method(),
      headers: request.headers(),
      body: request.postData(),
    });
    // Of the service's headers only the content type is passed on. The `*` lets a page from
    // another origin read the answer.
    const headers = { "content-type": response.headers.get("content-type") ?? "", "access-control-allow-origin": "*" };
    // The body travels as bytes, since decoding it to text would spoil pictures.
    await route.fulfill({ status: response.status, headers, body: Buffer.from(await response.arrayBuffer()) });
  });
