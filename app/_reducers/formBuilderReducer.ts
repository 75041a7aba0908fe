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

export const formBuilderReducer = (state = initialState): FormBuilderState => state;
