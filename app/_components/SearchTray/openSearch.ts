import { history } from "app/_helpers/DataLayerOverride";
import { hasPhoneWidth } from "app/_helpers/y/platform";

/** Milliseconds in which the member sees the tray react before the list changes. */
const openDelay = 200;
/** Milliseconds between the drawing of the list and that of the pane beside it. */
const paneDelay = 300;

const openAddress = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** Shows a hint beside the results until one of them is opened. The address stays that of the search. */
function showSplash(): void {
  const { fragment } = history;
  history.loadUrl("searchSplash?dummy");
  history.loadUrl("searchSplash");
  history.fragment = fragment;
  ZELTO.appRouter.placeAddress = `/${fragment}`;
}

function openResults(address: string): void {
  openAddress(address);
  // Phones show one pane at a time, and a suggested post fills the pane itself.
  if (hasPhoneWidth() || !address.startsWith("/search")) return;
  const { fragment } = history;
  setTimeout(() => history.fragment === fragment && showSplash(), paneDelay);
}

/** Opens the results of a search, or a chosen suggestion with the list that belongs beside it. */
export function openSearch(address: string, listAddress: string | false = false): void {
  setTimeout(() => {
    if (!listAddress) {
      openResults(address);
      return;
    }
    history.loadUrl("searchSplash");
    history.loadUrl(listAddress.replace(/^\//, ""));
    setTimeout(() => openAddress(address), paneDelay);
  }, openDelay);
}
