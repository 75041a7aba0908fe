import { isPopupOpen } from "app/_helpers/popup";

/** What a field opens: its list, its calendar, the small forms of a text editor. */
const popups = [
  ":focus[role=combobox][aria-expanded=true]",
  ".vc:not([data-vc-calendar-hidden])",
  ".jodit-popup",
  ".caretList",
  ".autoSuggestList",
  "#autoDropDown:not(:empty)",
].join();

/** Some menus stay in the page while they are closed. */
const openDialogs = "[aria-modal=true], .MuiModal-root:not(.MuiModal-hidden)";

const shown = (selector: string) =>
  [...document.querySelectorAll(selector)].filter((layer) => layer.getClientRects().length > 0);

/** Popups and dialogs know by themselves what Escape closes. False: none is open. */
function pressEscape(): boolean {
  const { activeElement } = document;
  const [question] = shown("[role=alertdialog]");
  const dialogs = shown(openDialogs);
  const dialog = question ?? dialogs.find((each) => each.contains(activeElement)) ?? dialogs.at(-1);
  const hasPopup = isPopupOpen() || shown(popups).length > 0;
  if (!dialog && !hasPopup) return false;
  // A press beside its controls may have taken the keyboard out of the dialog.
  const target = dialog && !hasPopup && !dialog.contains(activeElement) ? dialog : (activeElement ?? document.body);
  // Select boxes know keys by their codes only.
  const key = { key: "Escape", keyCode: 27, bubbles: true, cancelable: true };
  target.dispatchEvent(new KeyboardEvent("keydown", key));
  return true;
}

/** Closes what lies over the panes, and of several things the uppermost. False: nothing does. */
export function closeTopmost(): boolean {
  const { fullScreenView, postEditView, searchView, store } = ZELTO;
  // What is being saved ends by itself.
  if (shown("#modalBlackout").length > 0) return true;
  // A film.
  if (document.fullscreenElement) {
    document.exitFullscreen();
    return true;
  }
  if (pressEscape()) return true;
  if (shown("#fullscreenView").length > 0) fullScreenView.closeView();
  else if (postEditView.trayOpened) postEditView.closeEditor();
  else if (searchView.trayOpened || store.getState().search.showTray) searchView.closeTray();
  else return false;
  return true;
}
