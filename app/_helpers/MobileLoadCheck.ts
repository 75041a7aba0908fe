import { checkLoginCredentialsError, checkLoginCredentialsSuccess } from "app/_actions/loginActions";
import { openAddress } from "app/_helpers/addresses";
import { type PhoneShellWindow, phoneShell } from "app/_helpers/phoneShell";
import { t } from "app/_helpers/translator";
import { hostOf } from "app/_helpers/trustedHosts";
import { confirmMsg } from "app/_helpers/y/feedback";
import { appendParamToUrl } from "app/_helpers/y/format";
import { getCookie, isLoggedIn, reload, setCookie, setMainDomain } from "app/_helpers/y/session";

declare global {
  interface Window {
    /** Called by the phone shell with every link of the app's own scheme. */
    handleOpenURL: (url: string) => void;
    /** The path of the last link of the app's own scheme; the shell opens it once, at the end of its start. */
    openingUrlCache?: string | false;
  }
  interface Zelto {
    /** The window of an external sign-in, while it is open. */
    singleSignOnWindowRef?: PhoneShellWindow;
  }
}

export function getURLParameter(url: string, name: string): string | null {
  const value = new RegExp(`[?&]${name}=([^&#;]+)`).exec(url)?.[1];
  return value === undefined ? null : decodeURIComponent(value.replace(/\+/g, " ")) || null;
}

interface Session {
  sessionKey: string | null;
  sharedKey: string | null;
  mainDomain: string | null;
}

const storedSession = (): Session => ({
  sessionKey: getCookie("session_key") || null,
  sharedKey: getCookie("shared_key") || null,
  mainDomain: getCookie("main_domain") || null,
});

function linkSession(url: string): Session {
  return {
    sessionKey: getURLParameter(url, "session_key"),
    sharedKey: getURLParameter(url, "shared_key"),
    mainDomain: getURLParameter(url, "zelMainUrl"),
  };
}

/**
 * A hand-off carries the member's key, so it may only lead to the app itself or to its plug-in servers; plain http only
 * where the app has nothing better.
 */
function isTrustedHandOff(address: string, mainDomain: string | null): boolean {
  const main = mainDomain && !/^https?:\/\//.test(mainDomain) ? `https://${mainDomain}` : mainDomain;
  const secure = /^https:\/\//i.test(address) || (/^http:\/\//i.test(address) && /^http:\/\//i.test(main ?? ""));
  const trusted = [main, ...(window.ZELTO?.appSettings?.trusted_plugin_servers ?? [])];
  const host = hostOf(address);
  return secure && host !== undefined && trusted.some((each) => hostOf(each) === host);
}

function handOff(address: string, { sharedKey, mainDomain }: Session): void {
  if (!isTrustedHandOff(address, mainDomain)) return;
  if (!sharedKey) {
    setCookie("tmp-sso-redirect", address);
    return;
  }
  setTimeout(() => openAddress(appendParamToUrl(address, { shared_key: sharedKey }), "_system"), 10);
}

type CompleteSession = Record<keyof Session, string>;

function store({ sessionKey, sharedKey, mainDomain }: CompleteSession): void {
  setCookie("session_key", sessionKey);
  setCookie("shared_key", sharedKey);
  setMainDomain(mainDomain);
}

function signIn(session: CompleteSession, path: string): void {
  store(session);
  // A link can arrive before the store exists; the root then finds the keys by itself.
  window.ZELTO?.store?.dispatch(checkLoginCredentialsSuccess(true));
  window.ZELTO?.appRouter?.navigate(path, { trigger: true });
}

/** Any web page can hold a link to the app, so a link that would sign in somebody else asks the member first. */
function askToSwitch(session: CompleteSession, path: string): void {
  // A link can be what starts the app: then there are no phrases yet, and nowhere to ask.
  if (!window.ZELTO?.___) {
    document.addEventListener("finishedMainAppInit", () => askToSwitch(session, path), { once: true });
    return;
  }
  const accept = () => {
    store(session);
    // Everything on the screen belongs to the former member, so the page is reloaded.
    location.hash = path;
    reload();
  };
  confirmMsg(t("switch_user"), "", t("yes"), accept, t("no"));
}

function opens(url: string, scheme: string): void {
  const path = url.replace(`${scheme}:/`, "");
  window.openingUrlCache = path;

  const linked = linkSession(url);
  const fromLink = linked.sessionKey !== null || linked.sharedKey !== null;
  const stored = storedSession();
  const session = fromLink ? linked : stored;
  const errorText = getURLParameter(url, "error_msg");
  const redirect = getURLParameter(url, "tmpSsoRedirect");
  if (redirect) handOff(redirect, session);

  const { sessionKey, sharedKey, mainDomain } = session;
  if (sessionKey && sharedKey && mainDomain) {
    const complete = { sessionKey, sharedKey, mainDomain };
    if (fromLink && isLoggedIn() && isOtherSession(complete, stored)) askToSwitch(complete, path);
    else signIn(complete, path);
  } else if (errorText) {
    window.ZELTO?.store?.dispatch(checkLoginCredentialsError(false, errorText));
  }

  if (!window.ZELTO) return;
  ZELTO.singleSignOnWindowRef?.close();
  delete ZELTO.singleSignOnWindowRef;
}

const isOtherSession = (linked: Session, stored: Session) =>
  linked.sessionKey !== stored.sessionKey ||
  linked.sharedKey !== stored.sharedKey ||
  hostOf(linked.mainDomain) !== hostOf(stored.mainDomain);

window.handleOpenURL = (url) => {
  setTimeout(() => {
    const scheme = (phoneShell.bundleId() ?? "").replaceAll(".", "");
    if (scheme && url.startsWith(scheme)) opens(url, scheme);
  }, 10);
};
