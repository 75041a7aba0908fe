import { html } from "app/_helpers/html";

/** Asks for the e-mail address that a report is sent to. */
export const trainingCsvForm = ({ email }: { email: string }) => html`
  <label id="csv-email-form-label" for="csv-email-form">Where would you like the CSV emailed?</label>
  <input id="csv-email-form" type="email" autocomplete="email" value="${email}">`;
