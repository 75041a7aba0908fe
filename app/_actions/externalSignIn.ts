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

/** Whoever signs in must find both keys stored. */
export function keepKeys({ session_key, shared_key }: SessionKeys): void {
  forgetActing();
  setCookie("session_key", session_key);
  setCookie("shared_key", shared_key);
}

/** Sets a parameter of the address, whose name may be written in either case there. The value is taken as it is. */
export function getUpdateQueryStringParameter(address: string, key: string, value: string): string {
  const existing = new RegExp(`([?&]${key}=)[^&]*`, "i");
  if (existing.test(address)) return address.replace(existing, (_whole, start) => start + value);
  return `${address}${address.includes("?") ? "&" : "?"}${key}=${value}`;
}

const asNativeLogin = (address: string) => getUpdateQueryStringParameter(address, "brevantaNativeLogin", "yes");

/** Runs inside the provider's window: once that page is the app, signed in, it hands the keys over. */
const handOver = `(() => {
  const read = (name) => window.ZELTO?.y?.getCookie(name);
  const keys = { shared_key: read("shared_key"), session_key: read("session_key") };
  if (keys.shared_key && keys.session_key) window.phoneShellMessages?.post(JSON.stringify(keys));
})()`;

function failed(): void {
  const text = "External signin page failed. Please contact your authentication provider.";
  ZELTO.store.dispatch(checkLoginCredentialsError(false, text));
}

/** The provider's page in a window over the phone app. */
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
    // Any page may stand in that window; only the app's own may say who signed in.
    if (!domain || origin !== new URL(domain).origin || !session_key || !shared_key) return;
    keepKeys({ session_key, shared_key });
    ZELTO.store.dispatch(checkLoginCredentialsSuccess(true));
    page.close();
  });
  page.on("exit", () => {
    if (!getCookie("session_key")) failed();
  });
}

/** The provider's page in the phone's browser. It comes back by a link of the app's own scheme. */
export function loginExternalSystem(address: string): void {
  phoneShell.openWindow(
    asNativeLogin(address),
    "_system",
    "suppressesIncrementalRendering=yes,toolbar=no,EnableViewPortScale=yes,clearcache=yes,clearsessioncache=yes,hardwareback=no,location=no",
  );
}

/** In a browser the page itself leaves for the provider. */
export function submitForm(user: string, password: string): void {
  const form = document.createElement("form");
  Object.assign(form, { action: "/login", method: "post", enctype: "multipart/form-data", hidden: true });
  for (const [name, value] of Object.entries({ username: user, password })) {
    form.append(Object.assign(document.createElement("input"), { name, value }));
  }
  document.body.append(form);
  form.submit();
  // Who goes back finds the page as it was left: waiting.
  window.addEventListener("pageshow", ({ persisted }) => {
    if (persisted) ZELTO.store.dispatch(checkLoginCredentialsError(false));
  });
}

/** Leaves for the organisation's identity provider, by the road that the setting has. The keys come back later. */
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
