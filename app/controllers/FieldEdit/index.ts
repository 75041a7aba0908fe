import type { FieldType } from "app/types/forms";
import { FieldEditEventDatetime } from "./event/FieldEditEventDatetime";
import { FieldEditAtoms, FieldEditFiles, FieldEditImages } from "./FieldEditAtoms";
import { FieldEditBase } from "./FieldEditBase";
import { FieldEditCheckbox } from "./FieldEditCheckbox";
import { FieldEditContact } from "./FieldEditContact";
import { FieldEditDatasetSelect } from "./FieldEditDatasetSelect";
import { FieldEditDate } from "./FieldEditDate";
import { FieldEditDropDown } from "./FieldEditDropDown";
import { FieldEditInput } from "./FieldEditInput";
import { FieldEditLabel } from "./FieldEditLabel";
import { FieldEditMention } from "./FieldEditMention";
import { FieldEditInputDouble, FieldEditInputLong } from "./FieldEditNumber";
import { FieldEditAltPostId, FieldEditPrereqIds } from "./FieldEditPostIds";
import { FieldEditTextarea } from "./FieldEditTextarea";
import { FieldEditVideos } from "./FieldEditVideos";
import { FieldEditViewerInput } from "./FieldEditViewerInput";

/** The editors of a post's fields by type. A type without one is not edited, and nothing is sent for it. */
export const FieldEdit: Partial<Record<FieldType | "base", typeof FieldEditBase>> = {
  base: FieldEditBase,
  input: FieldEditInput,
  input_long: FieldEditInputLong,
  input_double: FieldEditInputDouble,
  textarea: FieldEditTextarea,
  label: FieldEditLabel,
  checkbox: FieldEditCheckbox,
  dropdown: FieldEditDropDown,
  date: FieldEditDate,
  mention: FieldEditMention,
  contact: FieldEditContact,
  dataset_select: FieldEditDatasetSelect,
  alt_post_id: FieldEditAltPostId,
  prereq_ids: FieldEditPrereqIds,
  atoms: FieldEditAtoms,
  files: FieldEditFiles,
  images: FieldEditImages,
  video_public: FieldEditVideos,
  video_private: FieldEditVideos,
  event_datetime: FieldEditEventDatetime,
  viewer_input: FieldEditViewerInput,
};
