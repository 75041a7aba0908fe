/*
 * Maps the type of a form field to the class that draws it. The values are classes, so a caller
 * looks one up and constructs it with `FieldViewOptions`; a subclass must therefore keep the
 * base's constructor signature. Several types can share a class, as the input types do. The map is
 * partial, so a lookup can give undefined and the caller has to handle that.
 */
import type { FieldType } from "app/types/forms";
import { FieldViewAtoms } from "./FieldViewAtoms";
import { FieldViewBase } from "./FieldViewBase";
import { FieldViewContact } from "./FieldViewContact";
import { FieldViewDatasetSelect } from "./FieldViewDatasetSelect";
import { FieldViewDate } from "./FieldViewDate";
import { FieldViewDropdown } from "./FieldViewDropdown";
import { FieldViewEventDatetime } from "./FieldViewEventDatetime";
import { FieldViewMention } from "./FieldViewMention";
import { FieldViewCheckbox, FieldViewInput, FieldViewLabel, FieldViewRelational } from "./FieldViewText";
import { FieldViewVideo } from "./FieldViewVideo";
import { FieldViewViewerInput } from "./FieldViewViewerInput";

/** The views of a post's fields, by type. A type without a view is not shown. */
export const FieldView: Partial<Record<FieldType | "base", typeof FieldViewBase>> = {
  base: FieldViewBase,
  label: FieldViewLabel,
  input: FieldViewInput,
  input_double: FieldViewInput,
  input_long: FieldViewInput,
  textarea: FieldViewInput,
  checkbox: FieldViewCheckbox,
  dropdown: FieldViewDropdown,
  date: FieldViewDate,
  dataset_select: FieldViewDatasetSelect,
  event_datetime: FieldViewEventDatetime,
  mention: FieldViewMention,
  viewer_input: FieldViewViewerInput,
  relational: FieldViewRelational,
  contact: FieldViewContact,
  atoms: FieldViewAtoms,
  files: FieldViewAtoms,
  images: FieldViewAtoms,
  video_public: FieldViewVideo,
  video_private: FieldViewVideo,
};

declare global {
  // This declares the type alone; it assigns nothing to `ZELTO` at run time.
  interface Zelto {
    FieldView: typeof FieldView;
  }
}
