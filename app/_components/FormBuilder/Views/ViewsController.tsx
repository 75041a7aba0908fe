import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import { DashboardSubHeader } from "app/_components/ManagementDashboards/Components/DashboardComponents";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import type { FormBuilderState } from "app/_reducers/formBuilderReducer";
import { useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import type { FormDraft } from "app/types/forms";
import { useEffect, useRef, useState } from "react";
import { copyOf } from "../Utils/formEdits";
import CreateNewFormView from "./CreateNewFormView";
import FormFieldEditorView from "./FormFieldEditorView";
import FormsView from "./FormsView";

const Builder = styled.div({
  containerType: "inline-size",
  display: "flex",
  flexDirection: "column",
  height: "100%",
  "&[hidden]": { display: "none" },
});

/** The address follows the shown view, without opening that a second time. */
function useAddress(view: FormBuilderState["view"], { form_id }: FormDraft): void {
  const [visit] = useState(whileHere);
  const isOpening = useRef(true);
  useEffect(() => {
    if (visit.aborted) return;
    const address = view === "edit" || view === "clone" ? `/forms/${form_id}/${view}` : "/forms";
    // The first address is replaced: if it led elsewhere, going back must not lead to it again.
    ZELTO.appRouter.navigate(address, { replace: isOpening.current });
    isOpening.current = false;
  });
}

/** Changes with each form that is opened, so that the editor starts anew with it. */
function useOpening(form: FormDraft): number {
  const [opening, setOpening] = useState({ form, count: 0 });
  if (opening.form !== form) setOpening({ form, count: opening.count + 1 });
  return opening.count;
}

/** The form builder. While it saves, an editor stays as it is behind the loader: the service may refuse. */
export default function ViewsController() {
  const { view, loading, currentForm } = useAppSelector((state) => state.forms);
  const opening = useOpening(currentForm);
  useAddress(view, currentForm);
  const isEditing = view === "new" || view === "edit" || view === "clone";
  const form = view === "clone" ? copyOf(currentForm) : currentForm;
  return (
    <>
      {loading && <Loader loading />}
      <Builder hidden={loading}>
        <DashboardSubHeader icon={<Icon name="rectangle-list" family="regular" />} label={t("form_builder")} />
        {isEditing && <FormFieldEditorView key={`${view}${opening}`} form={form} formStatus={view} />}
        {!isEditing && !loading && (view === "create" ? <CreateNewFormView /> : <FormsView />)}
      </Builder>
    </>
  );
}
