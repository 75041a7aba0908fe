import { html } from "app/_helpers/html";
import { rich } from "app/_templates/post-view/fields/fieldFrame";

/** The author's note about an attachment. */
export const atomNote = (note: string, className = "atomNote") =>
  note && html`<div class="${className} rich">${rich(note)}</div>`;
