import type { Flag } from "./flags.ts";

/** The types of forms. Features all over the app depend on them. "" is a form without a special type. */
export type FormTypeName =
  | ""
  | "discussion"
  | "task"
  | "help_desk"
  | "video"
  | "policy"
  | "training"
  | "event"
  | "event_vo"
  | "pocket_listing"
  | "targeted"
  | "custom"
  | "profile"
  | "loop"
  | "loops"
  | "realtime";

export type FieldType =
  | "input"
  | "input_long"
  | "input_double"
  | "textarea"
  | "label"
  | "checkbox"
  | "dropdown"
  | "date"
  | "mention"
  | "contact"
  | "dataset_select"
  | "alt_post_id"
  | "prereq_ids"
  | "event_datetime"
  | "viewer_input"
  | "atoms"
  | "images"
  | "files"
  | "video_public"
  | "video_private"
  // Older forms have fields that only the search uses: nothing edits or shows them.
  | "price"
  | "relational"
  | "radio"
  | "boolean";

/** The texts of a field by place. Fields may have one plain text for all places instead. */
export interface FieldLabel {
  input: string;
  post: string;
  search: string;
  input_search?: string;
  button_label_label?: string;
  start_label?: string;
  end_label?: string;
}

/** The settings of a field. Which of them it has depends on its type. */
export interface FieldOptions {
  default_value?: string;
  blankOption?: boolean;
  /** 1: the choice can be changed on the post's page. */
  allowInlineEditingBlocks?: Flag;
  filter?: string;
  prefix?: string;
  suffix?: string;
  groupMention?: Flag;
  searchAllRooms?: Flag;
  postSuCreatorMention?: Flag;
  data_set_id?: number;
  limit?: number;
  /** For fields with attachments: how many files can be picked at a time. It is ignored unless it is a number. */
  maxFiles?: number;
  /** Readers must finish this field's attachments. */
  allow_requirements?: Flag;
  disclaimer?: string;
  /** Whether courses open only in a window of their own. Left out: only in the phone shell. */
  scormHideIframe?: Flag | boolean | "";
  max?: Flag;
  show_download?: Flag;
  show_embed?: Flag;
  show_view_report?: Flag;
  /** The settings from here on are for fields that readers answer. */
  type?: "checkbox" | "radio";
  values?: string[];
  label?: string[];
  list_label?: string[];
  defaultValue?: string;
  max_responses?: "creator_defined";
  max_response_label?: string;
  require_approval?: Flag;
  require_approval_label?: string;
}

export interface Field {
  field_id: number;
  form_id: number;
  name: string;
  type: FieldType;
  label?: string | FieldLabel;
  required: Flag;
  hideRequired?: boolean;
  sort_index: number;
  validation_regex?: string;
  search_rules?:
    | "string"
    | "none"
    | "boolean"
    | "dataset_select"
    | "dropdown"
    | "radio"
    | "checkbox"
    | "range"
    | "mention";
  /** Encoded choices joined by commas, or the number 0 or 1 of a box that starts empty or ticked. */
  values?: string | number;
  options?: FieldOptions | string;
  disabledValues?: string[];
  disabledLabels?: string[];
  security?: "owners_only";
  /** Missing or 0: no editor. The text "0": an editor that is switched off. */
  editable?: Flag | "0";
  /** "none": not searchable. */
  es_type?: string;
}

/** A field that may not be saved yet. */
export type FieldDraft = Partial<Field> & Pick<Field, "name" | "type">;

/** A field, or the title before a form's fields. */
export type PreviewField = Omit<FieldDraft, "type"> & { type: string };

export interface FormOptions {
  title_label?: string;
  mentions?: "disable" | "";
  hashtags?: "disable" | "";
  atoms?: "disable";
  label?: { input: string };
}

/** A kind of post. */
export interface Form {
  form_id: number;
  name: string;
  description: string;
  form_type_name: FormTypeName;
  status: "valid";
  fields: Field[];
  options: FormOptions;
  hashtag_rules: string;
  /** The rooms that use it. */
  loops: { loop_id: number; name: string; icon: string }[];
  folder_creation_permissions: "external" | "internal" | "super_admin" | "system";
  postable: Flag;
}

/** The form with which the form builder starts: a stored form, a copy of one, or a template. */
export type FormDraft = Partial<Omit<Form, "fields">> & { fields?: FieldDraft[] };

/** A form as the form builder sends it. */
export interface SentForm extends Pick<Form, "name" | "description" | "form_type_name" | "options" | "loops"> {
  fields: FieldDraft[];
  hashtag_rules?: string;
  form_id?: number;
  /** The ids of stored fields to delete. */
  remove_fields?: number[];
}
