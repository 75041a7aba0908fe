import { errorMsg } from "app/_helpers/y/feedback";

/** The toast's elements where the signed-in frame, which brings its own, is not there yet. */
export default function Toast() {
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
