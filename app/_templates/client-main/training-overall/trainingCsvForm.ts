import { html } from "app/_helpers/html";

/** Where a table is to be mailed. */
export const trainingCsvForm = ({ email }: { email: string }) => html`
  <label id="csv-email-form-label" for="csv-email-form">Where would you like the CSV emailed?</label>
  <input id="csv-email-form" type="email" autocomplete="email" value="${email}">`;
