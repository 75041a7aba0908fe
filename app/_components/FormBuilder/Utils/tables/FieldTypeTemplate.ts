/*
 * Lists the kinds of fields on offer, with the values that a new field starts from. `addField`
 * drops the row's label, makes the name unique and copies the rest shallowly, so nested arrays and
 * options stay shared with this table and must not be changed in place. `labelLocks` also looks
 * rows up by type, so the `disabledLabels` here hold for stored fields too.
 */
import { t } from "app/_helpers/translator";
import type { FieldDraft } from "app/types/forms";

/** A kind of field to add. The label names the kind; the new field starts without one. */
export type FieldTypeRow = FieldDraft & { label: string };

/**
 * The trailing s lets the dot match line breaks, so texts of several lines pass as well.
 */
const anyText = "`(.*)`s";
/**
 * Leaving `label` out of the type keeps a spread from loosening the label that a row must have.
 */
const withoutSearch: Omit<Partial<FieldDraft>, "label"> = {
  search_rules: "none",
  disabledLabels: ["search"],
  validation_regex: anyText,
};

/** The fields that can be added to a form, in the order of the palette. */
export const FieldTypeTemplate: readonly FieldTypeRow[] = [
  { label: "Text Input", type: "input", name: "input", search_rules: "string", validation_regex: anyText },
  { label: "Text Area", type: "textarea", name: "body", ...withoutSearch },
  {
    label: t("dropdown"),
    type: "dropdown",
    name: "dropdown",
    search_rules: "dropdown",
    values: "",
    disabledValues: [],
    disabledLabels: [],
    validation_regex: anyText,
  },
  { label: "Attachment", type: "atoms", name: "attachments", ...withoutSearch },
  {
    label: "Video",
    type: "video_private",
    name: "video",
    ...withoutSearch,
    options: { disclaimer: "", max: 0, show_download: 0, show_embed: 0, show_view_report: 0 },
  },
  { label: "File", type: "files", name: "files", ...withoutSearch },
  { label: "Image", type: "images", name: "images", ...withoutSearch },
  { label: "Date", type: "date", name: "date", search_rules: "range", validation_regex: anyText },
  { label: "Mention", type: "mention", name: "mention", search_rules: "mention", validation_regex: anyText },
  {
    label: "Price Input",
    type: "price",
    name: "price",
    search_rules: "range",
    validation_regex: "/(d*[.]?d{0,2}|^$)/",
  },
  { label: "Checkbox", type: "checkbox", name: "checkbox", search_rules: "checkbox", validation_regex: anyText },
  { label: "Label", type: "label", name: "label", ...withoutSearch, hideRequired: true },
];
