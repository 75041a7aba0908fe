import type { PickerEntry } from "app/_components/Pickers/Async/shared/StyledComponents";
import type { Choice } from "app/adapters/selectBox";
import type { Form } from "app/types/forms";

/** What a filter holds: a text, a tick as 1 or 0, or what was picked. Empty ones, 0 and null ask for nothing. */
export type FieldValue = string | number | null | Choice[];

/** By the names that they have in the address, in the order in which they came. */
export type FieldValues = Record<string, FieldValue>;

export type Sort = "adv_sort_relevance" | "most_recent";

/** An id that comes from the address is text, and nothing but the id is known of that form. */
export type SearchedForm = Pick<Form, "name" | "fields"> & { form_id: number | string };

/** Something that the service offers while one types keywords. */
export interface KeywordSuggestion extends PickerEntry {
  item_text: string;
  icon_class: string;
  /** Where there is no class: a picture on the content host. */
  icon_image: string;
  is_indented: boolean;
  url: string;
  /** A list that shall stand beside it. */
  post_list_url: string | false;
}

export interface SearchState {
  showAdvanced: boolean;
  fieldValues: FieldValues;
  selectedForm: SearchedForm;
  selectedSort: Sort;
  /** Opened in place of the search until it is taken away. */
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

/** Of one without a form only the text "0" and the number are the same. */
export const hasForm = ({ selectedForm }: SearchState): boolean => Number(selectedForm.form_id) !== 0;
