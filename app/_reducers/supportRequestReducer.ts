import { joinSlice } from "./joinSlice";

export interface SupportRequestState {
  /** The categories on offer. */
  supportTypes: { value: number; label: string; key: number }[];
}

const initialState: SupportRequestState = { supportTypes: [] };

export const supportRequestReducer = (state = initialState): SupportRequestState => state;

declare global {
  interface LateSlices {
    supportRequest: { state: SupportRequestState; action: never };
  }
}

joinSlice("supportRequest", supportRequestReducer);
