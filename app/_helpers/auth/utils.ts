import { phoneShell } from "app/_helpers/phoneShell";
import { genericNativeBundleIds, isDesktopApp } from "app/_helpers/y/platform";
import {
  addressOfBundle,
  authHeaders,
  findStored,
  isShellPage,
  rememberMainDomain,
  storedMainDomain,
} from "app/_helpers/y/session";

export { authHandler } from "app/_helpers/y/session";

/** The session as component screens see it: always worked out anew, and text where `y` says false. */
export const isNative = () => phoneShell.isPresent();

export function getMainDomain(): string {
  const stored = storedMainDomain();
  if (stored) return stored;
  if (!isShellPage()) return rememberMainDomain(location.origin);
  // Only the first generic app has no address of its own here.
  const [withoutAddress] = genericNativeBundleIds;
  return isDesktopApp() || phoneShell.bundleId() === withoutAddress ? "" : rememberMainDomain(addressOfBundle());
}

export const getAuthHeaders = () => authHeaders(isNative(), findStored);
