import { forgetActing } from "app/_helpers/actAsMember";
import { phoneShell } from "app/_helpers/phoneShell";
import { compareVersionNumbers, flags, isDesktopApp } from "app/_helpers/y/platform";
import { getCookie, getMainDomain, setCookie } from "app/_helpers/y/session";
import { localStore, put } from "app/_helpers/y/storage";
import type { Thunk } from "app/_reducers/store";
import type { AuthServer, SessionKeys } from "app/types/signIn";
import { checkLoginCredentialsError, checkLoginCredentialsSuccess, getSsoLogin } from "./loginActions";

/** Kinds of identity providers that have a sign-in page of their own. */
const externalTypes = ["saml20sp", "saml20redirect", "adfsredirect", "adfspassthrough", "offsite", "googleoauth2"];

export const isExternal = (type: string) => externalTypes.includes(type);

/** Stores the keys of a new session. Both are needed. */
export function keepKeys({ session_key, shared_key }: SessionKeys): void {
  forgetActing();
  setCookie("session_key", session_key);
  setCookie("shared_key", shared_key);
}

/** Sets a parameter of an address. Its name there may be in upper or lower case, and the value is not encoded. */
export function getUpdateQueryStringParameter(address: string, key: string, value: string): string {
  const existing = new RegExp(`([?&]${key}=)[^&]*`, "i");
  if (existing.test(address)) return address.replace(existing, (_whole, start) => start + value);
  return `${address}${address.includes("?") ? "&" : "?"}${key}=${value}`;
}

const asNativeLogin = (address: string) => getUpdateQueryStringParameter(address, "brevantaNativeLogin", "yes");

/** This script runs inside the provider's window. Once that window shows the signed-in app, it sends the keys here. */
const handOver = `(() => {
  const read = (name) => window.ZELTO?.y?.getCookie(name);
  const keys = { shared_key: read("shared_key"), session_key: read("session_key") };
  if (keys.shared_key && keys.session_key) window.phoneShellMessages?.post(JSON.stringify(keys));
})()`;

function failed(): void {
  const text = "External signin page failed. Please contact your authentication provider.";
  ZELTO.store.dispatch(checkLoginCredentialsError(false, text));
}

/** Opens the provider's page in a window over the phone app. */
export function loginExternalInApp(address: string): void {
  const page = phoneShell.openWindow(
    asNativeLogin(address),
    "_blank",
    "suppressesIncrementalRendering=yes,hidenavigationbuttons=yes,toolbar=yes,enableViewportScale=yes,clearcache=yes,clearsessioncache=yes,hardwareback=no,location=yes,usewkwebview=yes,presentationstyle=formsheet",
  );
  if (!page) {
    failed();
    return;
  }
  ZELTO.singleSignOnWindowRef = page;
  page.on("loadStart", () => page.run(handOver));
  page.on("loadStop", () => page.run(handOver));
  page.on("message", ({ data, origin }) => {
    const domain = getMainDomain();
    const { session_key, shared_key } = (data ?? {}) as Partial<SessionKeys>;
    // That window may show any page, but only a page of the app itself may send keys.
    if (!domain || origin !== new URL(domain).origin || !session_key || !shared_key) return;
    keepKeys({ session_key, shared_key });
    ZELTO.store.dispatch(checkLoginCredentialsSuccess(true));
    page.close();
  });
  page.on("exit", () => {
    if (!getCookie("session_key")) failed();
  });
}

/** Opens the provider's page in the phone's browser, which returns to the app by a link of its own scheme. */
export function loginExternalSystem(address: string): void {
  phoneShell.openWindow(
    asNativeLogin(address),
    "_system",
    "suppressesIncrementalRendering=yes,toolbar=no,EnableViewPortScale=yes,clearcache=yes,clearsessioncache=yes,hardwareback=no,location=no",
  );
}

/** In a browser the page itself moves on to the provider. */
export function submitForm(user: string, password: string): void {
  const form = document.createElement("form");
  Object.assign(form, { action: "/login", method: "post", enctype: "multipart/form-data", hidden: true });
  for (const [name, value] of Object.entries({ username: user, password })) {
    form.append(Object.assign(document.createElement("input"), { name, value }));
  }
  document.body.append(form);
  form.submit();
  // A member who goes back finds the page as it was, still waiting: this ends the waiting.
  window.addEventListener("pageshow", ({ persisted }) => {
    if (persisted) ZELTO.store.dispatch(checkLoginCredentialsError(false));
  });
}

/**
 * Sends the member to the organisation's identity provider, in the way that the setting names. The keys arrive later.
 */
export const signInExternally =
  (user: string, password: string, provider: AuthServer["settings"]): Thunk =>
  (dispatch) => {
    const values = `username=${encodeURIComponent(user)}&password=${encodeURIComponent(password)}`;
    const address = `${getMainDomain()}/login.html?method=post&${values}`;
    if (flags.isNative) {
      dispatch(getSsoLogin());
      const { packageName = "", version = "" } = phoneShell.plugins.build ?? {};
      if ("webViewCapable" in (provider ?? {}) && compareVersionNumbers(version, "4.0.0") >= 0) {
        loginExternalInApp(address);
      } else {
        const scheme = encodeURIComponent(packageName.replaceAll(".", ""));
        loginExternalSystem(`${address}&tmpnativebackloadurl=${scheme}`);
      }
    } else if (isDesktopApp()) {
      put(localStore(), "tmpnativebackloadurl", location.href);
      dispatch(getSsoLogin());
      ZELTO.nativeBridge?.desktopSsoInit(`${address}&tmpnativebackloadurl=reloaddesktop`);
    } else {
      submitForm(user, password);
    }
  };
