import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import {
  type AutoSuggestState,
  CLEANSE_AUTOSUGGEST_LIST,
  SEND_AUTOSUGGEST_CANCEL,
  type SuggestionItem,
  TRIGGER_UPDATE_VALUE,
  UPDATE_AUTOSUGGEST_LIST,
} from "app/_reducers/autoSuggestReducer";
import type { Thunk } from "app/_reducers/store";
import type { HashtagHit, MemberHit, SearchLookupReply } from "app/types/lookup";

function toSuggestion(hit: MemberHit | HashtagHit): SuggestionItem {
  const shared = { visible: true, keep: false };
  if (hit.type !== "users") {
    return { ...shared, id: hit.interest_id_i, type: 2, name: hit.hashtag, searchText: hit.hashtag };
  }
  const { user_id, alias, first_name, last_name } = hit;
  const [email = ""] = (hit.email ?? "").split("@");
  return {
    ...shared,
    id: user_id,
    type: 1,
    name: hit.display_user_name,
    searchText: [first_name, last_name, alias, email].join(" "),
    user_id,
    alias,
    email,
    user_avatar_src: hit.user_avatar_src_t,
    first_name,
    last_name,
  };
}

const asked = new Latest();

/**
 * Offers members or hashtags for the word that is being typed, under the place that `position` gives. Lists are only
 * accepted after `sendCancel(false)`. No input of the client uses this; it is kept for older apps.
 */
export const fetchSuggestions =
  (url: string, curWord: string, position: AutoSuggestState["position"]): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const signal = asked.next();
    // After a failure the member goes on typing without suggestions.
    const answer = await requestOrThrow<Partial<SearchLookupReply<MemberHit | HashtagHit>>>(url, { signal }).catch(
      () => {},
    );
    if (!answer?.search || signal.aborted || getState().autoSuggest.cancelled) return;
    dispatch({ type: UPDATE_AUTOSUGGEST_LIST, results: answer.search.hits.map(toSuggestion), curWord, position });
  };

export const cleanseAndClose = () => ({ type: CLEANSE_AUTOSUGGEST_LIST }) as const;

export const triggerUpdateValue = (selected: string, tag: string) =>
  ({ type: TRIGGER_UPDATE_VALUE, info: { tag, selected } }) as const;

/** True drops all lists that arrive, until a call with false. */
export const sendCancel = (value: boolean) => ({ type: SEND_AUTOSUGGEST_CANCEL, value }) as const;
