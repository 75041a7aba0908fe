import type { PickerEntry } from "app/_components/Pickers/Async/shared/StyledComponents";
import type { Choice } from "app/adapters/selectBox";
import type { Form } from "app/types/forms";

/** The value of a filter: a text, a tick as 1 or 0, or picked entries. Empty ones, 0 and null do not filter. */
export type FieldValue = string | number | null | Choice[];

/** The filters' values by their names in the address, in the order in which they were set. */
export type FieldValues = Record<string, FieldValue>;

export type Sort = "adv_sort_relevance" | "most_recent";

/** A form from the address has its id as text, and nothing else is known of it. */
export type SearchedForm = Pick<Form, "name" | "fields"> & { form_id: number | string };

/** A suggestion of the service while the member types keywords. */
export interface KeywordSuggestion extends PickerEntry {
  item_text: string;
  icon_class: string;
  /** A picture on the content host, if there is no class. */
  icon_image: string;
  is_indented: boolean;
  url: string;
  /** The list that belongs beside the opened suggestion. */
  post_list_url: string | false;
}

export interface SearchState {
  showAdvanced: boolean;
  fieldValues: FieldValues;
  selectedForm: SearchedForm;
  selectedSort: Sort;
  /** The chosen suggestion. It is opened in place of the search until the member removes it. */
  suggestion?: KeywordSuggestion;
  /** Whether the results follow every change; with a form they always do. */
  isLive: boolean;
  /** Fields read their value once: each reset makes new ones. */
  resets: number;
}

export const defaultForm: SearchedForm = { form_id: 0, name: "All", fields: [] };

export const emptyValues = (sort: Sort): FieldValues => ({ q: "", [sort]: 1 });

export const emptyState: SearchState = {
  showAdvanced: false,
  fieldValues: emptyValues("adv_sort_relevance"),
  selectedForm: defaultForm,
  selectedSort: "adv_sort_relevance",
  suggestion: undefined,
  isLive: false,
  resets: 0,
};

/** Without a form the id is 0, as a number or as the text "0". */
export const hasForm = ({ selectedForm }: SearchState): boolean => Number(selectedForm.form_id) !== 0;
