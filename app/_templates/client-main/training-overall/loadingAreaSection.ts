import { html } from "app/_helpers/html";

/** The loader in the place of a list that is being loaded. */
export const loadingAreaSection = () => html`
  <div id="loadingTraining" role="status" aria-label="Loading...">
    <i class="fa fa-spinner fa-spin fa-3x" aria-hidden="true"></i>
  </div>`;
