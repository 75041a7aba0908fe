import browserInfo from "app/_helpers/browserInfo";
import { phoneShell } from "app/_helpers/phoneShell";
import { settings } from "app/settings";
import type { Flag } from "app/types/flags";
import { type Device, deviceOfAgent } from "./deviceOfAgent";
import { isPositiveInteger } from "./format";

export type SystemType = "ANDROID" | "IOS" | "OSX" | "WINDOWS";

export const MOBILE = "MOBILE";
export const TABLET = "TABLET";
export const DESKTOP = "DESKTOP";
export const ANDROID = "ANDROID";
export const IOS = "IOS";
export const OSX = "OSX";
export const WINDOWS = "WINDOWS";

const agent = navigator.userAgent;

/**
 * The flags that change while the page is open. The bridge and the pane animator set them on `y`, which is this same
 * record with functions added. Read a flag when you need it, and never keep its value.
 */
export const flags = {
  isNative: phoneShell.isPresent(),
  /** Window target for an outside page. */
  blank: phoneShell.isPresent() ? "_system" : "_blank",
  native: undefined as SystemType | undefined,
  device: deviceOfAgent(agent || navigator.vendor) as Device,
  /** 1 once the app's form for private messages has arrived. */
  hasPM: 0 as Flag,
  /** Whether the signed-in client has started. */
  isRun: false,
  /** Whether the member comes from outside the organisation. */
  external: false,
};

export const isIE = agent.includes("Trident");
export const isIE9 = agent.includes("MSIE 9");
export const isFirefox = agent.includes("Firefox");
export const isChrome = agent.includes("Chrome");

const systemTypes: Record<string, SystemType> = { iOS: IOS, Android: ANDROID, "Mac OS X": OSX };
export const systemType: SystemType = systemTypes[browserInfo.os] ?? WINDOWS;

export const emailRegex = /^[A-Za-z0-9._\-+]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,6}$/;
export const hashRegex = /^#[A-Za-z0-9]+[^0-9]([A-Za-z\-._]+[A-Za-z0-9\-_]+|[A-Za-z])$/;

/** Stable empty defaults for screens that compare by identity. */
export const _blankArr: never[] = [];
export const _blankObj: Record<string, never> = {};

/**
 * A phone app with one of these identifiers belongs to no organisation: it asks for the member's organisation first.
 */
export const genericNativeBundleIds = ["com.brevanta.all", "com.halvane.hvall", "com.brevanta.testnoti"];

export const trusted_plugin_servers = [settings.pluginService];
export { theme_color_a_default } from "./format";
export const cdnUrl = settings.contentHost;

/** Whether the window has room for one pane only. The style sheets of the frame change at the same width. */
export const hasPhoneWidth = () => innerWidth <= 800;

export const isDesktopApp = () => navigator.userAgent.toLowerCase().includes(" electron/");

/** Whether the page runs in a shell. Shells load it from a file, so the address of a screen is behind the "#". */
export const isInShell = () => flags.isNative || isDesktopApp();

/** Whether the device is a phone, or the window is as narrow as one. */
export const isNarrow = () => flags.isNative || hasPhoneWidth();

export function isGenericNativeApp(): boolean {
  const bundleId = phoneShell.bundleId();
  return bundleId !== undefined && genericNativeBundleIds.includes(bundleId);
}

export function isBrandedNativeApp(): boolean {
  const bundleId = phoneShell.bundleId();
  return bundleId !== undefined && !genericNativeBundleIds.includes(bundleId);
}

export const isLocalDev = () => location.hostname === settings.developmentHost;

export function getPreferredPluginServer(useDefault = false): string {
  const [preferred] = ZELTO.appSettings?.trusted_plugin_servers ?? [];
  return !useDefault && preferred ? preferred : settings.pluginService;
}

export function getDesktopAppLink(): string {
  return systemType === OSX
    ? `macappstore://${settings.macStoreHost}/app/id${settings.macAppId}?ls=1&mt=12`
    : `ms-windows-store://pdp/?ProductId=${settings.windowsProductId}`;
}

/**
 * 1 when `a` is newer, 0 for equal versions, else -1. NaN when a version holds anything but numbers: it is neither
 * older nor newer then.
 */
export function compareVersionNumbers(a: string, b: string): number {
  const left = a.split(".");
  const right = b.split(".");
  if (![...left, ...right].every(isPositiveInteger)) return Number.NaN;
  for (const [i, part] of left.entries()) {
    const other = right[i];
    if (other === undefined) return 1;
    if (Number(part) !== Number(other)) return Number(part) > Number(other) ? 1 : -1;
  }
  return right.length > left.length ? -1 : 0;
}
