import { history } from "app/_helpers/DataLayerOverride";
import { hasPhoneWidth } from "app/_helpers/y/platform";

/** Long enough to see the tray react before the list changes. */
const openDelay = 200;
/** The panes beside each other are drawn one after the other. */
const paneDelay = 300;

const openAddress = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** Beside the results stands a word until one of them is opened. The place is still the search. */
function showSplash(): void {
  const { fragment } = history;
  history.loadUrl("searchSplash?dummy");
  history.loadUrl("searchSplash");
  history.fragment = fragment;
  ZELTO.appRouter.placeAddress = `/${fragment}`;
}

function openResults(address: string): void {
  openAddress(address);
  // A phone shows one pane at a time, and a post that was suggested keeps its own.
  if (hasPhoneWidth() || !address.startsWith("/search")) return;
  const { fragment } = history;
  setTimeout(() => history.fragment === fragment && showSplash(), paneDelay);
}

/** Goes to the results of a search, or to what was chosen from its suggestions, with the list that belongs beside it. */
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
