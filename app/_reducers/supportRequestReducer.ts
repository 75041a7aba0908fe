export interface SupportRequestState {
  /** The categories on offer. */
  supportTypes: { value: number; label: string; key: number }[];
}

const initialState: SupportRequestState = { supportTypes: [] };

export const supportRequestReducer = (state = initialState): SupportRequestState => state;
