import { html } from "./html";

/** Shows a spinner in a button and disables it. The returned function restores the button. */
export function showBusy(button: HTMLButtonElement): () => void {
  const { innerHTML } = button;
  button.innerHTML = String(html`<i class="fa fa-spinner fa-spin" role="img" aria-label="Loading..."></i>`);
  button.disabled = true;
  return () => {
    button.innerHTML = innerHTML;
    button.disabled = false;
  };
}
