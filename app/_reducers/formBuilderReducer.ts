import { FORMS__FORMS_RECEIVED, FORMS__SET_VIEW, type FormBuilderAction } from "app/_actions/formBuilderActions";

export interface FormBuilderState {
  forms: Record<string, unknown>[];
  loading: boolean;
  view: "forms" | "create" | "new" | "edit" | "clone";
  /** The form being edited or cloned, or the template of a new one. */
  currentForm: Record<string, unknown>;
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
    case FORMS__FORMS_RECEIVED:
      return { ...state, loading: false, view: "forms", ...action.updates };
    case FORMS__SET_VIEW:
      return { ...state, view: action.view, currentForm: {}, ...action.options };
    default:
      return state;
  }
}
