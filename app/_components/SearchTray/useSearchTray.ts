import { renewForm } from "app/_actions/newForms";
import { exitSearchTray, setSearchTray } from "app/_actions/searchActions";
import { useAppDispatch } from "app/_reducers/store";
import { debounce, isEqual } from "es-toolkit";
import { createContext, useContext, useMemo, useRef, useState } from "react";
import { openSearch } from "./openSearch";
import { createQValue, parseUrlParams } from "./searchAddress";
import {
  emptyState,
  emptyValues,
  type FieldValues,
  hasForm,
  type KeywordSuggestion,
  type SearchedForm,
  type SearchState,
  type Sort,
} from "./searchState";

/** Milliseconds of pause before a search, so that several changes in a row are one search. */
const searchDelay = 250;

const addressOf = (state: SearchState) =>
  `/search?q=${createQValue(state, Boolean(ZELTO.postListView.searchHighlight))}`;

function runSearch(state: SearchState): void {
  const { suggestion } = state;
  if (suggestion) openSearch(suggestion.url, suggestion.post_list_url);
  else openSearch(addressOf(state));
}

/** The state of the tray, and the actions of its controls. */
export function useSearchTray() {
  const dispatch = useAppDispatch();
  const [state, setState] = useState(() => parseUrlParams(location.search));
  // A search runs later than it was asked for, with the values that are set by then.
  const latest = useRef(state);
  const searchSubmitHandler = useMemo(() => debounce(() => runSearch(latest.current), searchDelay), []);

  const change = (changes: Partial<SearchState>) => {
    latest.current = { ...latest.current, ...changes };
    setState(latest.current);
  };
  /** Sets values. Members who set a filter or type want to search, and not the suggestion that they chose before. */
  const set = (values: FieldValues, more: Partial<SearchState> = {}) =>
    change({ fieldValues: { ...latest.current.fieldValues, ...values }, suggestion: undefined, ...more });
  /** Searches if the results follow every change. Otherwise the changes wait for the button. */
  const follow = () => {
    if (latest.current.isLive || hasForm(latest.current)) searchSubmitHandler();
  };
  /** Others may have changed the chosen form since the page was loaded. What is set in its filters stays. */
  const followForm = async () => {
    const { form_id, fields } = latest.current.selectedForm;
    if (fields.length === 0) return;
    await renewForm(form_id).catch(() => {});
    const present = ZELTO.forms.get(form_id)?.get("fields");
    const { selectedForm } = latest.current;
    if (selectedForm.form_id !== form_id || !present || isEqual(present, selectedForm.fields)) return;
    change({ selectedForm: { ...selectedForm, fields: present } });
  };
  const closeTray = () => dispatch(setSearchTray(false));
  const reset = () => change({ ...emptyState, resets: latest.current.resets + 1 });

  return {
    state,
    closeTray,
    followForm,
    /** Takes the new value of a filter. */
    fieldValueHandler(values: FieldValues) {
      set(values);
      follow();
    },
    handleRegularInput(q: string) {
      set({ q }, { isLive: false });
      follow();
    },
    /** Without a suggestion the words themselves are searched for. */
    handleItemSelect(suggestion?: KeywordSuggestion) {
      change({ suggestion, isLive: true });
      searchSubmitHandler();
      closeTray();
    },
    handleRemoveItemSelect() {
      change({ suggestion: undefined, isLive: true });
      searchSubmitHandler();
    },
    selectedFormHandler(selectedForm: SearchedForm) {
      const { selectedSort, resets } = latest.current;
      change({ selectedForm, fieldValues: emptyValues(selectedSort), suggestion: undefined, resets: resets + 1 });
      searchSubmitHandler();
      void followForm();
    },
    clickSortHandler: (selectedSort: Sort) => () => {
      const before = latest.current.selectedSort;
      if (selectedSort === before) return;
      set({ [selectedSort]: 1, [before]: 0 }, { selectedSort });
      searchSubmitHandler();
    },
    clickAdvancedHandler: () => change({ showAdvanced: !latest.current.showAdvanced }),
    clearSearchHandler() {
      reset();
      searchSubmitHandler.cancel();
      ZELTO.appRouter.navigate("/search", { trigger: true });
    },
    exitSearch() {
      dispatch(exitSearchTray());
      searchSubmitHandler.cancel();
      reset();
    },
    search() {
      searchSubmitHandler();
      closeTray();
    },
  };
}

export const SearchTrayContext = createContext<ReturnType<typeof useSearchTray> | null>(null);

export function useTray() {
  const tray = useContext(SearchTrayContext);
  if (!tray) throw new Error("Only for what stands in the search tray");
  return tray;
}
