import type { Form, FormDraft } from "app/types/forms";

export const FORMS__FORMS_RECEIVED = "FORMS__FORMS_RECEIVED";
export const FORMS__SAVE_NEW_FORM = "FORMS__SAVE_NEW_FORM";
export const FORMS__NEW_FORM_SAVED = "FORMS__NEW_FORM_SAVED";
export const FORMS__SAVE_EDIT_FORM = "FORMS__SAVE_EDIT_FORM";
export const FORMS__EDIT_FORM_SAVED = "FORMS__EDIT_FORM_SAVED";
export const FORMS__DELETE_FORM = "FORMS__DELETE_FORM";
export const FORMS__FORM_DELETED = "FORMS__FORM_DELETED";
export const FORMS__REFUSED = "FORMS__REFUSED";
export const FORMS__RESET_VIEW = "FORMS__RESET_VIEW";
export const FORMS__SET_VIEW = "FORMS__SET_VIEW";

type Updates = Partial<FormBuilderState>;

export type FormBuilderAction =
  | { type: typeof FORMS__FORMS_RECEIVED; updates: Updates }
  | { type: typeof FORMS__SAVE_NEW_FORM | typeof FORMS__SAVE_EDIT_FORM | typeof FORMS__DELETE_FORM }
  | { type: typeof FORMS__NEW_FORM_SAVED | typeof FORMS__EDIT_FORM_SAVED; updates: Updates }
  | { type: typeof FORMS__FORM_DELETED; updates: Updates }
  | { type: typeof FORMS__REFUSED }
  | { type: typeof FORMS__RESET_VIEW; view: FormBuilderState["view"] }
  | { type: typeof FORMS__SET_VIEW; view: FormBuilderState["view"]; options: Updates };

export interface FormBuilderState {
  /** The list of forms that all component screens share. */
  forms: Form[];
  loading: boolean;
  view: "forms" | "create" | "new" | "edit" | "clone";
  /** The form being edited or cloned, or the template of a new one. */
  currentForm: FormDraft;
  /** How many rooms use the current form. */
  roomsCount: number;
  /** When all forms were last loaded, in Unix seconds. */
  cachedTime: number | null;
}

const initialState: FormBuilderState = {
  forms: [],
  loading: true,
  view: "forms",
  currentForm: {},
  roomsCount: 0,
  cachedTime: null,
};

export function formBuilderReducer(state = initialState, action: FormBuilderAction): FormBuilderState {
  switch (action.type) {
    // Also ends the loading when another screen has asked for the list.
    case FORMS__FORMS_RECEIVED:
    case FORMS__FORM_DELETED:
      return { ...state, loading: false, view: "forms", ...action.updates };
    case FORMS__SAVE_NEW_FORM:
    case FORMS__SAVE_EDIT_FORM:
    case FORMS__DELETE_FORM:
      return { ...state, loading: true };
    case FORMS__NEW_FORM_SAVED:
    case FORMS__EDIT_FORM_SAVED:
      return { ...state, loading: false, ...action.updates };
    // The member stays where they are and can try again.
    case FORMS__REFUSED:
      return { ...state, loading: false };
    case FORMS__RESET_VIEW:
      return { ...state, view: action.view, currentForm: {} };
    case FORMS__SET_VIEW:
      return { ...state, view: action.view, currentForm: {}, ...action.options };
    default:
      return state;
  }
}
