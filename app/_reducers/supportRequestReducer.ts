/*
 * Keeps the categories of the support form in a slice of its own, which is joined when the module
 * is first imported. Its one action replaces the whole list; any other action gives back the same
 * state object.
 */
import { joinSlice } from "./joinSlice";

export const SET_SUPPORT_CATEGORIES = "SET_SUPPORT_CATEGORIES";

interface SupportCategory {
  value: number;
  label: string;
  key: number;
}

export interface SupportRequestState {
  /** The categories that the form offers. */
  supportTypes: SupportCategory[];
}

export interface SupportRequestAction {
  type: typeof SET_SUPPORT_CATEGORIES;
  categories: SupportCategory[];
}

const initialState: SupportRequestState = { supportTypes: [] };

export const supportRequestReducer = (state = initialState, action: SupportRequestAction): SupportRequestState =>
  action.type === SET_SUPPORT_CATEGORIES ? { ...state, supportTypes: action.categories } : state;

declare global {
  interface LateSlices {
    supportRequest: { state: SupportRequestState; action: SupportRequestAction };
  }
}

joinSlice("supportRequest", supportRequestReducer);
