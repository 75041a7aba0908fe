export const FORMS__FORMS_RECEIVED = "FORMS__FORMS_RECEIVED";
export const FORMS__SET_VIEW = "FORMS__SET_VIEW";

export type FormBuilderAction =
  | { type: typeof FORMS__FORMS_RECEIVED; updates: Partial<FormBuilderState> }
  | { type: typeof FORMS__SET_VIEW; view: FormBuilderState["view"]; options: Partial<FormBuilderState> };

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
