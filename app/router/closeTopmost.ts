import { isPopupOpen } from "app/_helpers/popup";

/** Popups of fields: lists, calendars, and the small forms of a text editor. */
const popups = [
  ":focus[role=combobox][aria-expanded=true]",
  ".vc:not([data-vc-calendar-hidden])",
  ".jodit-popup",
  ".caretList",
  ".autoSuggestList",
  "#autoDropDown:not(:empty)",
].join();

/** Dialogs and menus that are open. Some menus stay in the page while they are closed. */
const openDialogs = "[aria-modal=true], .MuiModal-root:not(.MuiModal-hidden)";

const shown = (selector: string) =>
  [...document.querySelectorAll(selector)].filter((layer) => layer.getClientRects().length > 0);

/** Sends Escape to the open popup or dialog, which then closes itself. Returns false if none is open. */
function pressEscape(): boolean {
  const { activeElement } = document;
  const [question] = shown("[role=alertdialog]");
  const dialogs = shown(openDialogs);
  const dialog = question ?? dialogs.find((each) => each.contains(activeElement)) ?? dialogs.at(-1);
  const hasPopup = isPopupOpen() || shown(popups).length > 0;
  if (!dialog && !hasPopup) return false;
  // The dialog may have lost the focus by a press beside its controls.
  const target = dialog && !hasPopup && !dialog.contains(activeElement) ? dialog : (activeElement ?? document.body);
  // Select boxes read only the codes of keys.
  const key = { key: "Escape", keyCode: 27, bubbles: true, cancelable: true };
  target.dispatchEvent(new KeyboardEvent("keydown", key));
  return true;
}

/** Closes the topmost thing over the panes, such as a dialog. Returns false if there is none. */
export function closeTopmost(): boolean {
  const { fullScreenView, postEditView, searchView, store } = ZELTO;
  // The page is covered while something is saved. The cover disappears by itself.
  if (shown("#modalBlackout").length > 0) return true;
  // A film fills the screen.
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
