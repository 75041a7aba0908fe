import type { FormBuilderState } from "app/_reducers/formBuilderReducer";
import { FORMS__FORMS_RECEIVED, FORMS__SET_VIEW } from "app/_reducers/formBuilderReducer";
import type { Thunk } from "app/_reducers/store";
import { uniqBy } from "es-toolkit";

type Form = FormBuilderState["forms"][number];

/** The list of all forms, as the shell got it. */
export const remoteResetForms =
  (forms: Form[] = []): Thunk =>
  (dispatch) => {
    const updates = { forms: uniqBy(forms, ({ form_id }) => form_id), cachedTime: Math.floor(Date.now() / 1000) };
    dispatch({ type: FORMS__FORMS_RECEIVED, updates });
  };

/** Opens the builder; on its list when there is no such form. */
export const setUpFormBuilder =
  (view: FormBuilderState["view"] = "forms", formId?: number | string): Thunk =>
  (dispatch, getState) => {
    const { forms } = getState().forms;
    const currentForm = formId && forms.find(({ form_id }) => form_id === Number(formId));
    if (currentForm) dispatch({ type: FORMS__SET_VIEW, view, options: { currentForm, loading: false } });
    else dispatch({ type: FORMS__FORMS_RECEIVED, updates: {} });
  };
