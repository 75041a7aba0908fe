import { previewForm } from "app/_actions/formBuilderActions";
import type { Thunk } from "app/_reducers/store";
import type { FormDraft } from "app/types/forms";
import { titleLabelOf } from "./formEdits";

/** The preview of a form as members will see it: with a title first, unless it is a profile. */
export function previewWithTitle({ name, form_type_name, ...form }: FormDraft): Thunk {
  const fields = form.fields ?? [];
  const options = form.options ?? {};
  const title = { type: "title", name: "title", label: titleLabelOf(options) };
  return previewForm(name, form_type_name === "profile" ? fields : [title, ...fields], options);
}
