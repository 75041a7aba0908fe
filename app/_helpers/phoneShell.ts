/**
 * The phone shell puts one runtime object on the window before the page's own scripts run. Every plug-in of it may be
 * missing (older shells, fewer permissions): an operation whose plug-in is not there does nothing.
 */
export interface PhoneShellRuntime {
  build?: { packageName: string; version: string; debug?: boolean };
  splashScreen?: { show(): void; hide(): void };
  browser?: { open(address: string, target: string, options?: string): PhoneShellWindow | undefined };
}

export interface PhoneShellWindow {
  close(): void;
}

declare global {
  interface Window {
    phoneShellRuntime?: PhoneShellRuntime;
  }
}

export const phoneShell = {
  isPresent: () => Boolean(window.phoneShellRuntime),

  /** The bundle identifier tells a generic install from one that belongs to an organisation. */
  bundleId: () => window.phoneShellRuntime?.build?.packageName,

  showSplashScreen: () => window.phoneShellRuntime?.splashScreen?.show(),

  openWindow: (address: string, target: string, options?: string) =>
    window.phoneShellRuntime?.browser?.open(address, target, options),
};
