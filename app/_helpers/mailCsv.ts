import { t } from "app/_helpers/translator";
import { trainingCsvForm } from "app/_templates/client-main/training-overall/trainingCsvForm";
import { html } from "./html";
import { requestOrThrow } from "./request";
import { tellFailure } from "./tellFailure";
import { confirmMsg, errorMsg, id } from "./y/feedback";
import { appendParamToUrl } from "./y/format";

/**
 * Asks for an e-mail address and lets the service mail the table at `path` to it. `name` is the parameter that takes the
 * e-mail address.
 */
export function mailCsv(path: string, name = "email"): void {
  const input = () => id("csv-email-form") as HTMLInputElement | null;
  const send = async () => {
    const email = input()?.value.trim();
    if (!email) return;
    errorMsg(html`${email} will receive an email shortly.`);
    try {
      await requestOrThrow(appendParamToUrl(path, { [name]: email }));
    } catch (failure) {
      tellFailure(failure);
    }
  };
  confirmMsg("", trainingCsvForm({ email: ZELTO.store.getState().userSettings.email ?? "" }), t("submit"), send);
  input()?.addEventListener("keydown", ({ key, isComposing }) => {
    if (key === "Enter" && !isComposing) id("confirmYes")?.click();
  });
}
