export interface BrowserInfo {
  screen: string;
  browser: string;
  browserVersion: string;
  mobile: boolean;
  /** "iOS", "Android", "Mac OS X", or another name from the user agent. */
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

type Sign = [name: string, sign: RegExp];

/** Most browsers also name the browsers that they are compatible with: the first sign that fits counts. */
const browsers: Sign[] = [
  ["Microsoft Edge", /(?:Edge|Edg|EdgA|EdgiOS)\/([\d.]+)/],
  ["Opera", /(?:OPR|OPT|Opera)\/([\d.]+)/],
  ["Samsung Internet", /SamsungBrowser\/([\d.]+)/],
  ["Firefox", /(?:Firefox|FxiOS)\/([\d.]+)/],
  ["Chrome", /(?:Chrome|CriOS|Chromium)\/([\d.]+)/],
  ["Safari", /Version\/([\d.]+).* Safari\//],
  ["Internet Explorer", /(?:MSIE |rv:)([\d.]+).*(?:Trident|\))/],
];

const systems: Sign[] = [
  ["iOS", /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/],
  ["Android", /Android ([\d.]+)/],
  ["Windows", /Windows NT ([\d.]+)/],
  ["Mac OS X", /Mac OS X ([\d_.]+)/],
  ["Chrome OS", /CrOS \S+ ([\d.]+)/],
  ["Linux", /Linux()/],
];

function find(signs: Sign[], agent: string): [name: string, version: string] {
  for (const [name, sign] of signs) {
    const found = sign.exec(agent);
    if (found) return [name, (found[1] ?? "").replaceAll("_", ".")];
  }
  return ["", ""];
}

export function describeBrowser(agent: string): Omit<BrowserInfo, "screen" | "cookies"> {
  const [browser, browserVersion] = find(browsers, agent);
  const [os, osVersion] = find(systems, agent);
  return { browser, browserVersion, os, osVersion, mobile: os === "iOS" || os === "Android" };
}

const browserInfo: BrowserInfo = {
  screen: screen.width ? `${screen.width} x ${screen.height}` : "",
  ...describeBrowser(navigator.userAgent),
  cookies: cookiesWork(),
};

window.browserInfo = browserInfo;

export default browserInfo;
