import { mountLazyScreen } from "app/_components/mountLazyScreen";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { LazyFormBuilder } from "../lazyScreens";

const goHome = () => ZELTO.appRouter.navigate("/", { trigger: true });

function turnAway(): void {
  errorMsg(t("err_removed"), 10_000);
  goHome();
}

/** Only administrators may open the forms and their list. Everybody may copy a form for a folder of their own room. */
export function renderFormBuilder(mode: "forms" | "edit" | "clone", formId?: string): void {
  const isAdministrator = ZELTO.userSettingsUtils.isAppAdmin();
  if (!isAdministrator && mode !== "clone") {
    turnAway();
    return;
  }
  if (!isAdministrator) leaveWithTheCopy();
  mountLazyScreen("wideScreenViewContent", LazyFormBuilder, { mode, formId });
}

/** After the copy the builder would show its list or the saved form, which only administrators may open. */
function leaveWithTheCopy(): void {
  const { store, hooks } = ZELTO;
  const before = store.getState().forms;
  let settled: number | undefined;
  const unsubscribe = store.subscribe(() => {
    if (store.getState().forms === before) return;
    clearTimeout(settled);
    // The builder passes through its list on the way to a form.
    settled = window.setTimeout(() => {
      const { loading, view } = store.getState().forms;
      if (loading || view === "clone") return;
      if (view === "edit") goHome();
      else turnAway();
    });
  });
  hooks.once("leave:cloneForm", () => {
    unsubscribe();
    clearTimeout(settled);
  });
}
