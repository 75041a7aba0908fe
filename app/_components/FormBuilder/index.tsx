/*
 * Sets up the form builder for the given mode and form, and draws its views once useSetUp returns
 * a truthy value.
 */
import { setUpFormBuilder } from "app/_actions/formBuilderActions";
import { useSetUp } from "app/_helpers/hooks";
import ViewsController from "./Views/ViewsController";

export interface FormBuilderProps {
  mode: "forms" | "edit" | "clone";
  formId?: string;
}

export default function FormBuilder({ mode, formId }: FormBuilderProps) {
  return useSetUp(() => setUpFormBuilder(mode, formId)) && <ViewsController />;
}
