/*
 * Holds the suggestions for the word being typed and, after a choice, the text that the input has
 * to take over. A new list opens the round, a choice empties the list and raises `updateValue`,
 * and cleansing puts everything back to the start. Loading the module is what adds the slice to
 * the store.
 */
import type { CSSProperties } from "react";
import { joinSlice } from "./joinSlice";

interface Suggestion {
  id: number;
  name: string;
  searchText: string;
  visible: boolean;
  keep: boolean;
}

/**
 * The literal `type` separates the two kinds: after a check for 1, TypeScript allows the member's
 * own fields.
 */
export interface MemberSuggestion extends Suggestion {
  type: 1;
  user_id: number;
  alias: string;
  /** Only the part before the "@". */
  email: string;
  user_avatar_src: string;
  first_name: string;
  last_name: string;
}

export interface HashtagSuggestion extends Suggestion {
  type: 2;
}

export type SuggestionItem = MemberSuggestion | HashtagSuggestion;

export interface AutoSuggestState {
  collection: SuggestionItem[];
  /** The word being completed. */
  curWord: string;
  /** The position of the pop-up. */
  position: CSSProperties;
  navigateKeyPress: boolean;
  ignoreNext: boolean;
  listActive: boolean;
  timestamp: number | null;
  /** Element id of the chosen row. */
  selected: string;
  /** The chosen text, with its "@" or "#". */
  tag: string;
  updateValue: boolean;
  /** While true, lists that arrive are dropped. */
  cancelled: boolean;
}

const initialState: AutoSuggestState = {
  collection: [],
  curWord: "",
  position: {},
  navigateKeyPress: false,
  ignoreNext: false,
  listActive: false,
  timestamp: null,
  selected: "",
  tag: "",
  updateValue: false,
  cancelled: true,
};

/**
 * The text is spelled differently from the constant's name, so compare with the constant and not
 * with a typed-out string.
 */
export const UPDATE_AUTOSUGGEST_LIST = "UPDATE_AUTO_SUGGEST_LIST";
export const CLEANSE_AUTOSUGGEST_LIST = "CLEANSE_AUTOSUGGEST_LIST";
export const TRIGGER_UPDATE_VALUE = "TRIGGER_UPDATE_VALUE";
export const SEND_AUTOSUGGEST_CANCEL = "SEND_AUTOSUGGEST_CANCEL";

export type AutoSuggestAction =
  | {
      type: typeof UPDATE_AUTOSUGGEST_LIST;
      results: SuggestionItem[];
      curWord: string;
      position: AutoSuggestState["position"];
    }
  | { type: typeof CLEANSE_AUTOSUGGEST_LIST }
  | { type: typeof TRIGGER_UPDATE_VALUE; info: Pick<AutoSuggestState, "tag" | "selected"> }
  | { type: typeof SEND_AUTOSUGGEST_CANCEL; value: boolean };

export function autoSuggestReducer(state = initialState, action: AutoSuggestAction): AutoSuggestState {
  switch (action.type) {
    // The reducer stores the list even if `cancelled` is true and then lifts the flag, so a sender
    // that wants to respect a cancellation has to check it before dispatching. `selected` is
    // emptied because it names a row of the previous list.
    case UPDATE_AUTOSUGGEST_LIST: {
      const { results, curWord, position } = action;
      return { ...state, collection: results, curWord, position, selected: "", cancelled: false };
    }
    case CLEANSE_AUTOSUGGEST_LIST:
      // Returns the shared initial object, so cleansing twice in a row causes no further change.
      // It also sets `cancelled` to true again.
      return initialState;
    // The chosen suggestion stays until the input has taken it over and empties the slice.
    case TRIGGER_UPDATE_VALUE:
      return { ...state, ...action.info, collection: [], updateValue: true, cancelled: false };
    case SEND_AUTOSUGGEST_CANCEL:
      // Touches the flag alone; a list that is already there stays until it is cleansed or
      // replaced.
      return { ...state, cancelled: action.value };
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    autoSuggest: { state: AutoSuggestState; action: AutoSuggestAction };
  }
}

// Has to stay below `initialState` and the action constants: `combineReducers` tries out each
// reducer at once, and using them before they are set would throw.
joinSlice("autoSuggest", autoSuggestReducer);
