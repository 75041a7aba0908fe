/*
 * Builds a list of forms with fixed ids, from small system forms to one that gathers many kinds of
 * fields. The field lists are functions, so each call starts from new arrays. The choices of a
 * dropdown are one string, separated by commas. In the State field they are also percent-encoded,
 * so the string has to be split before it is decoded: "Done%2C%20checked" then stays one choice,
 * "Done, checked", while decoding first would give four choices instead of three.
 */
import type { FieldDraft } from "../../app/types/forms.ts";
import type { FormRecord } from "../records.ts";
import { body, everywhere, field, form } from "./formFields.ts";

/** One field of every kind, for trying out editors, views and filters. */
const everyKindOfField = (): FieldDraft[] => [
  field("note", "input", { label: everywhere("Note"), search_rules: "string", required: 1, security: "owners_only" }),
  field("serial", "input", { label: everywhere("Serial number"), search_rules: "string", editable: "0" }),
  body("Story"),
  field("pieces", "input_long", { label: everywhere("Pieces"), search_rules: "range" }),
  field("budget", "input_double", {
    label: everywhere("Budget"),
    search_rules: "range",
    options: { filter: "commaNumber", prefix: "$" },
  }),
  field("hint", "label", { label: everywhere("Please fill in what you know"), hideRequired: true }),
  field("checked", "checkbox", { label: everywhere("Checked by hand"), search_rules: "checkbox", values: 0 }),
  // The second choice contains a comma, the third characters that are escaped when the list is stored.
  field("state", "dropdown", {
    label: everywhere("State"),
    search_rules: "dropdown",
    values: "In%20work,Done%2C%20checked,Ver\\.%202\\.0%20\\(beta\\)\\!",
  }),
  field("made_on", "date", { label: everywhere("Made on"), search_rules: "range" }),
  field("makers", "mention", { label: everywhere("Makers"), search_rules: "mention", options: { groupMention: 1 } }),
  field("contact", "contact", {
    label: { ...everywhere("Contact"), input_search: "Who answers", button_label_label: "Text of the button" },
  }),
  field("suppliers", "dataset_select", {
    label: everywhere("Suppliers"),
    search_rules: "string",
    options: { data_set_id: 1, limit: 5 },
  }),
  field("alt_post_id", "alt_post_id", { label: everywhere("Unique id") }),
  field("prereq_ids", "prereq_ids", { label: everywhere("To be completed first") }),
  field("event_datetime", "event_datetime", {
    label: { ...everywhere("Shown at"), end_label: "to" },
    search_rules: "range",
  }),
  field("viewer_input", "viewer_input", {
    label: everywhere("Your vote"),
    options: { type: "radio", values: ["Yes", "No"], defaultValue: "Yes" },
  }),
  field("attachments", "atoms", { label: everywhere("Attachments") }),
  field("pictures", "images", { label: everywhere("Pictures") }),
  field("papers", "files", { label: everywhere("Papers") }),
  field("clip", "video_public", { label: everywhere("Clip") }),
  field("film", "video_private", {
    label: everywhere("Film"),
    options: { disclaimer: "For the team only", max: 1, show_download: 1, show_embed: 1, show_view_report: 1 },
  }),
  field("price", "price", { label: everywhere("Price"), search_rules: "range" }),
  field("related", "relational", { label: everywhere("Related") }),
];

/**
 * The choices here are written plainly, without the encoding used for State. Bedrooms begins with
 * a comma, so splitting gives eight entries, the first of them blank, and "Studio " keeps a space
 * at its end that an exact comparison has to include. Baths gives seven entries, whose dots have
 * no backslash.
 */
const listing = (): FieldDraft[] => [
  field("description", "textarea", { label: everywhere("Property Description") }),
  field("inactive", "checkbox", { label: everywhere("Sold"), search_rules: "checkbox", values: 0 }),
  field("neighborhood", "input", { label: everywhere("Neighborhood"), search_rules: "string" }),
  field("bedrooms", "dropdown", {
    label: everywhere("Bedrooms"),
    search_rules: "dropdown",
    values: ",Studio ,1,2,3,4,5,6",
  }),
  field("baths", "dropdown", { label: everywhere("Baths"), search_rules: "dropdown", values: "1,1.5,2,2.5,3,3.5,4" }),
  field("price", "input_double", { label: everywhere("Price"), search_rules: "range" }),
];

/** Forms that the service itself uses, and those with rules of their own. */
export const createSpecialForms = (): FormRecord[] => {
  // With "as const" the values keep the literal types "system" and 0. Without it they would widen
  // to string and number and no longer fit a narrower type. Forms 13, 14, 15 and 19 take these
  // settings.
  const ofTheSystem = { folder_creation_permissions: "system", postable: 0 } as const;
  // The ids are written out and not taken from the position, so the list can be reordered without
  // renumbering a form. Chat passes an empty list and so names no field, not even a body. Board
  // minutes sets only folder_creation_permissions and says nothing about postable.
  return [
    form(13, "Room", "loop", [body("About the room")], ofTheSystem),
    form(14, "Chat", "realtime", [], ofTheSystem),
    form(15, "Private message", "discussion", [body()], ofTheSystem),
    form(16, "Flat", "pocket_listing", listing()),
    form(17, "Film", "video", [
      field("video_private", "video_private", {
        label: everywhere("Video"),
        options: { disclaimer: "", max: 1, show_download: 1, show_embed: 1, show_view_report: 1 },
      }),
      body(),
    ]),
    form(18, "Everything", "custom", everyKindOfField()),
    form(19, "System record", "custom", [body()], ofTheSystem),
    form(20, "Board minutes", "custom", [body("Minutes")], { folder_creation_permissions: "super_admin" }),
  ];
};
