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

/** The session as component screens use it: always read anew, and an empty text where `y` has false. */
export const isNative = () => phoneShell.isPresent();

export function getMainDomain(): string {
  const stored = storedMainDomain();
  if (stored) return stored;
  if (!isShellPage()) return rememberMainDomain(location.origin);
  // Of the generic apps, only the first one has no address of its own.
  const [withoutAddress] = genericNativeBundleIds;
  return isDesktopApp() || phoneShell.bundleId() === withoutAddress ? "" : rememberMainDomain(addressOfBundle());
}

export const getAuthHeaders = () => authHeaders(isNative(), findStored);
