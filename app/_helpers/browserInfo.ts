import Bowser from "bowser";

export interface BrowserInfo {
  screen: string;
  browser: string;
  browserVersion: string;
  mobile: boolean;
  /** "iOS", "Android", "Mac OS X", or what else the detection says. */
  os: string;
  osVersion: string;
  cookies: boolean;
}

declare global {
  interface Window {
    browserInfo: BrowserInfo;
  }
}

function cookiesWork(): boolean {
  if (navigator.cookieEnabled !== undefined) return navigator.cookieEnabled;
  // biome-ignore lint/suspicious/noDocumentCookie: the page's own cookie text is what is being tested
  document.cookie = "testcookie";
  return document.cookie.includes("testcookie");
}

export function describeBrowser(agent: string): Omit<BrowserInfo, "screen" | "cookies"> {
  const { browser, os, platform } = Bowser.parse(agent || "unknown");
  return {
    browser: browser.name ?? "",
    browserVersion: browser.version ?? "",
    mobile: platform.type === "mobile" || platform.type === "tablet",
    // The rest of the client compares with the long name.
    os: os.name === "macOS" ? "Mac OS X" : (os.name ?? ""),
    osVersion: os.version ?? "",
  };
}

const browserInfo: BrowserInfo = {
  screen: screen.width ? `${screen.width} x ${screen.height}` : "",
  ...describeBrowser(navigator.userAgent),
  cookies: cookiesWork(),
};

window.browserInfo = browserInfo;

export default browserInfo;
