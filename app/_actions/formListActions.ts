import { FORMS__FORMS_RECEIVED } from "app/_reducers/formBuilderReducer";
import type { Thunk } from "app/_reducers/store";
import type { Form } from "app/types/forms";
import { uniqBy } from "es-toolkit";

export const now = () => Math.floor(Date.now() / 1000);
export const removeFormDuplicates = (forms: Form[]) => uniqBy(forms, ({ form_id }) => form_id);

/** Stores the list of all forms that the shell has loaded. */
export const remoteResetForms =
  (forms: Form[] = []): Thunk =>
  (dispatch) => {
    dispatch({ type: FORMS__FORMS_RECEIVED, updates: { forms: removeFormDuplicates(forms), cachedTime: now() } });
  };
