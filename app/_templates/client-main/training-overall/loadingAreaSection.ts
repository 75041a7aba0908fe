import { html } from "app/_helpers/html";

/** Stands where something is still to come. */
export const loadingAreaSection = () => html`
  <div id="loadingTraining" role="status" aria-label="Loading...">
    <i class="fa fa-spinner fa-spin fa-3x" aria-hidden="true"></i>
  </div>`;
