import { openAddress } from "app/_helpers/addresses";
import { flags } from "../platform";

/** Follows a link that a member made: to a page of the app, or out of it. Any other link does nothing. */
function followInlineLink(address: string): void {
  const domain = ZELTO.appSettings?.main_domain_name || location.host;
  const base = `https://${domain}`;
  if (/^(#|$)/.test(address) || !URL.canParse(address, base)) return;
  const url = new URL(address, base);
  const isWeb = /^https?:$/.test(url.protocol);
  if (isWeb && [domain, `dev-${domain}`, `beta-${domain}`].includes(url.host)) {
    ZELTO.appRouter.navigate(url.pathname + url.search + url.hash, { trigger: true });
  } else if (isWeb || url.protocol === "mailto:" || url.protocol === "tel:") {
    openAddress(url.href, flags.blank);
  }
}

/**
 * The links in members' texts. The last selector is for markup without quotes and for picture maps, whose links lack
 * our classes.
 */
const links = ".inlinePhoneNumber, .offsite, .inlineLink, .rich :is(a, area)[href]";

function follow(event: MouseEvent): void {
  const link = (event.target as Element).closest?.(links);
  // The frame answers taps on links to pages of the app.
  if (!link || link.classList.contains("appLink")) return;
  event.preventDefault();
  const address = link.getAttribute("href") ?? "";
  if (link.matches(".inlinePhoneNumber")) openAddress(`tel:${link.textContent}`, "_system");
  else if (!link.matches(".offsite:not(.inlineLink)")) followInlineLink(address);
  else openAddress(address, link.getAttribute("target") === "_blank" ? "_blank" : flags.blank);
}

/**
 * Answers clicks on the links in members' texts, wherever they are drawn. Links act by their classes and attributes:
 * the texts hold no script, and the browser itself follows no link.
 */
export const followLinks = () => document.addEventListener("click", follow);
