import { html } from "./html";

/** The button turns and is deaf until its answer has come. Gives what makes it as it was. */
export function showBusy(button: HTMLButtonElement): () => void {
  const { innerHTML } = button;
  button.innerHTML = String(html`<i class="fa fa-spinner fa-spin" role="img" aria-label="Loading..."></i>`);
  button.disabled = true;
  return () => {
    button.innerHTML = innerHTML;
    button.disabled = false;
  };
}
