/*
 * Replaces whatever the given element holds with a notice that the page is not available.
 */
import { html } from "app/_helpers/html";

export function draw(place: Element): void {
  place.innerHTML = String(html`<p class="unbuiltScreen">This page is not available.</p>`);
}
