import type { CSSProperties } from "react";
import { joinSlice } from "./joinSlice";

interface Suggestion {
  id: number;
  name: string;
  searchText: string;
  visible: boolean;
  keep: boolean;
}

export interface MemberSuggestion extends Suggestion {
  type: 1;
  user_id: number;
  alias: string;
  /** Only what stands before the "@". */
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
  /** Places the pop-up. */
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

export const autoSuggestReducer = (state = initialState): AutoSuggestState => state;

declare global {
  interface LateSlices {
    autoSuggest: { state: AutoSuggestState; action: never };
  }
}

joinSlice("autoSuggest", autoSuggestReducer);
