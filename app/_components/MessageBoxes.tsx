import { errorMsg } from "app/_helpers/y/feedback";

/** The elements behind the message boxes of `y`. They stand on a page once. */
export function MessageBoxes() {
  return (
    <>
      <div id="modalBlackout">
        <div id="modalText" role="status" />
      </div>
      <Notice />
      <Toast />
      <ConfirmDialog />
    </>
  );
}

function Notice() {
  return (
    <div id="newModalMsg" role="dialog" aria-modal="true" aria-labelledby="newModalMsgText" tabIndex={-1}>
      <div id="newModalMsgContainer">
        <div id="newModalMsgBody">
          <div id="newModalMsgText" />
          <button type="button">{ZELTO.___.t("got_it")}</button>
        </div>
      </div>
    </div>
  );
}

export function Toast() {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its cross is the button; a click anywhere else is a short cut
    // biome-ignore lint/a11y/noStaticElementInteractions: as above
    <div id="errorMsg" onClick={() => errorMsg()}>
      <span id="errorMsgTxt" role="status" />
      <button type="button" id="errorMsgExit" aria-label="×">
        ×
      </button>
    </div>
  );
}

export function ConfirmDialog() {
  return (
    <>
      <div id="confirmModal" />
      <div
        id="confirmMsg"
        role="alertdialog"
        aria-modal="true"
        aria-labelledby="confirmTitle"
        aria-describedby="confirmMsgTxt"
        tabIndex={-1}
      >
        <div id="confirmTitle" />
        <div id="confirmMsgTxt" />
        <input id="confirmInput" type="text" aria-labelledby="confirmTitle" />
        <div id="confirmButtons">
          <button type="button" id="confirmYes" />
          <button type="button" id="confirmNo" />
        </div>
        <button type="button" id="confirmExit" aria-label="×">
          ×
        </button>
      </div>
    </>
  );
}
