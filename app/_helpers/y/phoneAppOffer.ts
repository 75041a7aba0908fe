import { openModal } from "app/_actions/modalActions";
import { escapeHtml } from "app/_helpers/html";
import type { AppStore } from "app/_reducers/store";
import type { MobileInfo } from "app/types/appSettings";
import { appendParamToUrl, findGetParameter } from "./format";
import { add_html_string_to_head } from "./page";
import { ANDROID, systemType } from "./platform";
import { clearCookies, getCookie, getFromTempStore } from "./session";

/**
 * Offers the phone app to members who open the app in a phone's browser. Once dismissed, the offer does not return in
 * this window.
 */
export function handleNeedingDownloadOverlay(
  appLogo: string,
  appName: string,
  mobile: MobileInfo,
  store: AppStore,
): void {
  const onAndroid = systemType === ANDROID;
  const storeType = onAndroid ? "ANDROID" : "IOS";
  const appstoreUrl = onAndroid ? mobile.android_app_link : mobile.itunes_app_link;
  let nativeLink = onAndroid ? mobile.android_native_link : mobile.apple_native_link;
  let banner = mobile.apple_store_banner;

  const ssoRedirect = getCookie("tmp-sso-redirect");
  const redirect = getCookie("tmp-redirect");
  if (getCookie("tmp-sso-plugin-redirect")) return;
  if (redirect) {
    nativeLink += redirect;
    banner = banner?.replace("app-argument=/", () => `app-argument=${escapeHtml(redirect)}`);
  }
  if (ssoRedirect && ssoRedirect.length > 2) {
    nativeLink = appendParamToUrl(nativeLink, { tmpSsoRedirect: ssoRedirect });
    clearCookies(["tmp-sso-redirect"]);
  }
  if (banner) add_html_string_to_head(banner, "afterbegin");

  if (getFromTempStore("downloadOverlayDismissed")) return;
  const sharedKey = getCookie("shared_key");
  // A link from an e-mail about the password has to reach the sign-in view, without an offer in between.
  if (findGetParameter("pw_token") !== null) return;
  if (sharedKey) {
    nativeLink = appendParamToUrl(nativeLink, {
      zelMainUrl: String(getCookie("main_domain")),
      shared_key: sharedKey,
      session_key: String(getCookie("session_key")),
    });
  }
  store.dispatch(openModal("DOWNLOAD_NATIVE", { appLogo, appName, appstoreUrl, storeType, nativeLink }));
}
