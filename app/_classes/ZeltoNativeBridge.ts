import { openModal } from "app/_actions/modalActions";
import { desktopShell } from "app/_helpers/desktopShell";
import { html } from "app/_helpers/html";
import { phoneShell } from "app/_helpers/phoneShell";
import { t } from "app/_helpers/translator";
import { mayCarryKeys } from "app/_helpers/trustedHosts";
import { errorMsg, id } from "app/_helpers/y/feedback";
import { getTextColorFromColor, rgbToHex } from "app/_helpers/y/format";
import {
  flags,
  hasPhoneWidth,
  IOS,
  isDesktopApp,
  MOBILE,
  type SystemType,
  systemType,
  TABLET,
} from "app/_helpers/y/platform";
import {
  clearCookies,
  clearMainDomain,
  getCookie,
  getMainDomain,
  setCookie,
  setMainDomain,
} from "app/_helpers/y/session";
import { allowedLocalStore, put } from "app/_helpers/y/storage";
import jQuery from "jquery";
import * as deviceOperations from "./deviceOperations";

declare global {
  interface Zelto {
    /** Exists in the shells only. */
    nativeBridge?: ZeltoNativeBridge;
  }
}

Object.assign(window.zelBridge, deviceOperations);

/** The text that older phone apps kept in quotation marks; undefined for any other text. */
function unquoted(text: string | null): string | undefined {
  if (!text?.includes('"')) return undefined;
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === "string" ? value : undefined;
  } catch {
    return undefined;
  }
}

/** Takes over what an older phone app left on the device. */
export function checkAndFixZel2Storage(): void {
  const store = phoneShell.isPresent() && allowedLocalStore();
  if (!store) return;
  const formerAddress = store.getItem("zelMainUrl");
  const host = unquoted(formerAddress);
  // Taken over only once: the member may have moved on to another app since.
  if (formerAddress && host && store.getItem("zelMainUrlTaken") !== formerAddress) {
    setMainDomain(host);
    put(store, "zelMainUrlTaken", formerAddress);
  }
  for (const name of ["shared_key", "session_key"]) {
    const key = unquoted(store.getItem(name));
    if (key) put(store, name, key);
  }
}

/** Arranges the panes for a phone or a tablet. A narrow tablet counts as a phone. */
export function toggleTabletAndMobile(): void {
  const isWide = !hasPhoneWidth();
  if (isWide) ZELTO.tweens?.toTablet();
  else ZELTO.tweens?.toMobile();
  flags.device = isWide ? TABLET : MOBILE;
  if (flags.native === IOS && ZELTO.appView) Object.assign(ZELTO.appView, { width: innerWidth, height: innerHeight });
}

/** Decodes a value of a hand-back. Some shells write the query anew and encode its values a second time. */
function decoded(value: string): string {
  const text = decodeURIComponent(value);
  try {
    const inner = decodeURIComponent(text);
    return encodeURIComponent(inner) === text ? inner : text;
  } catch {
    // A "%" in a key may be a plain character.
    return text;
  }
}

/** Reads "?name=value&…" and leaves the values encoded. Any other text holds nothing. */
function readHandBack(text: string): Record<string, string> {
  const pairs = text
    .slice(1)
    .split("&")
    .map((pair) => pair.split("="));
  try {
    decodeURIComponent(text);
  } catch {
    return {};
  }
  return pairs.every(({ length }) => length === 2) ? Object.fromEntries(pairs) : {};
}

/**
 * Removes the query with the keys from the address: they would bring this session back with every reload, even after
 * the member has signed out.
 */
function clearAddress(): void {
  try {
    history.replaceState(history.state, "", location.pathname + location.hash);
  } catch {
    // Pages of some schemes cannot change their address.
  }
}

/** The session that the desktop shell brings back from an external sign-in. */
function takeHandBack(): Record<string, string> {
  const stored = getCookie("reloadnative");
  const text = stored || location.search;
  if (!text) return {};
  clearCookies(["reloadnative"]);
  const handBack = readHandBack(text);
  const { shared_key, session_key, zelMainUrl } = handBack;
  if (!shared_key || !session_key || !zelMainUrl) return {};
  setCookie("main_domain", `https://${decoded(zelMainUrl)}`);
  setCookie("shared_key", decoded(shared_key));
  setCookie("session_key", decoded(session_key));
  if (!stored) clearAddress();
  return handBack;
}

interface Download {
  /** From 0 to 1. */
  progress: number;
  filename: string;
}

function showDownload({ progress, filename }: Download): void {
  // The timer of an earlier toast would hide this one as well.
  clearTimeout(ZELTO.errorTimeout);
  if (progress === 1) errorMsg(html`Download Complete [${filename}]`);
  else if (progress === 0) errorMsg(html`Downloading [${filename}]`, Number.POSITIVE_INFINITY);
  else errorMsg(html`Downloading [${filename}] [${(progress * 100).toFixed(2)}%]`, Number.POSITIVE_INFINITY);
}

function offerRestart(): void {
  // The update may be ready before the phrases have arrived.
  if (!ZELTO.___) {
    setTimeout(offerRestart, 500);
    return;
  }
  ZELTO.store.dispatch(
    openModal("CONFIRM", {
      title: t("updates_downloaded"),
      body: t("updates_downloaded_details"),
      buttonText: t("restart_app"),
      isOfTheApp: true,
      buttonFunc: () => desktopShell.send("consent-to-quit-and-install", {}),
    }),
  );
}

const systems: Record<string, SystemType> = { ios: "IOS", android: "ANDROID", osx: "OSX" };

/**
 * Connects the application with its shell; in a browser there is none. The start-up creates it once, before the store
 * exists, so that everything that a shell hands over is there when the first screen is chosen.
 */
export class ZeltoNativeBridge {
  private isOnline?: boolean;
  private watchesSize = false;

  init(): void {
    checkAndFixZel2Storage();
    document.addEventListener("deviceready", () => this.onDeviceReady());
    // Told at every drawing of the sign-in view, and once when the signed-in app has started.
    document.addEventListener("finishedMainAppInit", () => {
      this.setupType();
      this.checkAndUpdateStatusBar();
    });
    window.addEventListener("statusTap", () => this.statusTap());
    document.addEventListener("resume", () => this.checkForUpdate());
    document.addEventListener("offline", () => this.onOffline());
    document.addEventListener("online", () => this.onOnline());
    document.addEventListener("logout", () => this.onLogout());
    if (isDesktopApp()) this.onDesktopReady();
    if (flags.isNative) this.setupAjaxPrefilter();
  }

  onDesktopReady(): void {
    const params = takeHandBack();
    if (getCookie("tmpnativebackloadurl") === "reloaddesktop") {
      clearCookies(["tmpnativebackloadurl"]);
      desktopShell.send("refresh-app", { params });
    }
    desktopShell.listen("download-progress", showDownload);
    desktopShell.listen<{ status?: string }>("desktop-updater-message", ({ status }) => {
      if (status === "update-downloaded") offerRestart();
    });
    this.setupAjaxPrefilter();
  }

  /** Opens the organisation's sign-in page in a browser. Afterwards the shell returns with the session. */
  desktopSsoInit(url: string): void {
    if (isDesktopApp()) desktopShell.send("open-new-browser-for-sso", { url });
  }

  onDeviceReady(): void {
    if (!phoneShell.isPresent()) return;
    toggleTabletAndMobile();
    const { device, orientation, statusBar } = phoneShell.plugins;
    if (device && ["Android", "iOS"].includes(device.platform) && !window.isTablet) orientation?.lock("portrait");
    if (device?.platform === "iOS" && Number.parseFloat(device.version) >= 7) statusBar?.setOverlay(false);
    window.addEventListener("keyboardDidShow", async () => {
      const { scrollToFocus } = await import("app/_helpers/scrollToFocus");
      scrollToFocus();
    });
  }

  /** A shell's page has no host, so requests of the DOM library to a path are sent to the app's service. */
  setupAjaxPrefilter(): void {
    jQuery.ajaxPrefilter((settings, _given, request) => {
      const { url = "", headers } = settings;
      if (/^(local|file):\/\//.test(url)) {
        settings.url = url.replace("local://", "").replace("file://", "");
      } else if (!url.startsWith("https://")) {
        const mainDomain = getMainDomain();
        if (!mainDomain) {
          for (const complete of [settings.complete ?? []].flat()) {
            complete.call(settings.context, request, "no main domain" as JQuery.Ajax.TextStatus);
          }
          request.abort();
          return;
        }
        settings.url = mainDomain + (url.startsWith("/") ? url : `/${url}`);
        settings.isLocal = false;
      }
      settings.headers = { ...headers, "X-Brevanta-Native": "yes", Yv: headers ? "3" : "4" };
      const store = allowedLocalStore();
      const sharedKey = store?.getItem("shared_key");
      const sessionKey = store?.getItem("session_key");
      if (sharedKey && sessionKey && mayCarryKeys(settings.url ?? "")) {
        Object.assign(settings.headers, { "x-zelto-shared-key": sharedKey, "x-zelto-session-key": sessionKey });
      }
    });
  }

  onOffline(): void {
    if (!this.isOnline) alert("Sorry an internet connection is required to use this application.");
    this.isOnline = false;
  }

  onOnline(): void {
    this.isOnline = true;
  }

  onLogout(): void {
    clearMainDomain();
  }

  statusTap(): void {
    if (ZELTO.tweens?.mobileState === "onList") id("postListScroll")?.scrollTo(0, 0);
  }

  /** The phone's status bar continues the app's header. */
  checkAndUpdateStatusBar(): void {
    const { statusBar } = phoneShell.plugins;
    const header = id("headerBar");
    if (!statusBar || !header || systemType !== IOS) return;
    const background = getComputedStyle(header).backgroundColor;
    if (!/^rgb\(/.test(background)) return;
    const colour = rgbToHex(background);
    statusBar.setText(getTextColorFromColor(colour) === "#333" ? "dark" : "light");
    statusBar.setColor(colour);
  }

  checkForUpdate(): void {
    const { manifestUpdate, releaseUpdate } = phoneShell.plugins;
    // Without a network there is nothing to fetch; the next return to the app tries again.
    manifestUpdate
      ?.fetch()
      .then(() => manifestUpdate.readVersion())
      .catch(() => {});
    releaseUpdate?.synchronise({ install: "onNextResume", minimumBackgroundSeconds: 120 }).catch(() => {});
  }

  backButtonHandler(event: Event): void {
    deviceOperations.backButtonHandler(event);
  }

  setupType(): void {
    if (isDesktopApp()) desktopShell.send("app-fully-loaded");
    if (!phoneShell.isPresent()) return;
    const { platform = "windows", splashScreen } = phoneShell.plugins;
    splashScreen?.hide();
    const native = systems[platform] ?? "WINDOWS";
    Object.assign(flags, { isNative: true, blank: "_system", native });
    id("client")?.classList.add(native.toLowerCase());
    if (!this.watchesSize) {
      this.watchesSize = true;
      let timer: number | undefined;
      window.addEventListener("resize", () => {
        clearTimeout(timer);
        timer = window.setTimeout(toggleTabletAndMobile, 10);
      });
    }
    toggleTabletAndMobile();
  }
}
