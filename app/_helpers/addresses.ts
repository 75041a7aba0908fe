import { getMainDomain } from "app/_helpers/auth";
import { phoneShell } from "app/_helpers/phoneShell";
import { flags } from "app/_helpers/y/platform";

/** White space and control characters, which browsers skip when they look for the scheme. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what hides a script address
const skipped = /[\s\u0000-\u001f\u007f-\u009f\u00ad\u200b-\u200f\u2028\u2029\ufeff]/g;

function without(schemes: RegExp, address: unknown): string | undefined {
  if (typeof address !== "string" || address === "") return undefined;
  return schemes.test(address.replace(skipped, "")) ? undefined : address;
}

/** An address from outside, or undefined when following it would run script with the app's rights. */
export const safeAddress = (address: unknown) => without(/^(javascript|data|vbscript):/i, address);

/** The same for an address that a framed page names, which may not open files of the app's own origin either. */
export const safeAddressOfFrame = (address: unknown) => without(/^(javascript|data|vbscript|blob):/i, address);

/** Opens an address from outside; the opened page learns nothing about ours. A script address does nothing. */
export function openAddress(address: unknown, target: string = flags.blank): void {
  const safe = safeAddress(address);
  if (safe === undefined) return;
  if (target === "_self") location.assign(safe);
  else if (phoneShell.isPresent()) phoneShell.openWindow(safe, target, "location=yes");
  // Browsers throw an error for an address that they cannot read.
  else if (URL.canParse(safe, location.href)) window.open(safe, target, "noopener");
}

/** An address on the app's own domain. If the app runs on that domain, the scheme and port are those of the page. */
export function appAddress(path: string): string {
  const domain = ZELTO.appSettings?.domain_name;
  const main = getMainDomain();
  if (!domain || (main && new URL(main).host === domain)) return main + path;
  return `https://${domain}${path}`;
}

/** The address of a menu entry as a link needs it: plug-ins leave the first slash out. */
export const menuAddress = (address: string) => address.replace(/^(?!\/|https?:)/i, "/");

/** A "mailto:" link. The e-mail address in it must not add further recipients or a text. */
export const mailAddress = (email: string) =>
  `mailto:${encodeURIComponent(email).replaceAll("%40", "@").replaceAll("%2B", "+")}`;
