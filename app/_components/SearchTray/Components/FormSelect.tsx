/*
 * Lists the forms as options and hands the chosen one to the tray, which then empties the filters
 * but keeps the sort order.
 */
import Select from "app/_components/FormElements/Select";
import { t } from "app/_helpers/translator";
import { useAppSelector } from "app/_reducers/store";
import { defaultForm } from "../searchState";
import { useTray } from "../useSearchTray";

/** Chooses the kind of posts to search for. The fields of its form become the filters. */
export default function FormSelect() {
  const { state, selectedFormHandler } = useTray();
  // Only null or undefined falls back to the second list; an empty search.forms is used as it is,
  // which leaves the default form alone.
  const forms = useAppSelector(({ search, forms }) => search.forms ?? forms.forms);
  const choices = [defaultForm, ...forms];
  return (
    <Select
      aria-label={t("type")}
      options={choices.map(({ form_id, name }) => ({ key: form_id, value: form_id, label: name }))}
      value={state.selectedForm.form_id}
      onChange={({ target }) =>
        selectedFormHandler(choices.find(({ form_id }) => form_id === Number(target.value)) ?? defaultForm)
      }
      style={{ marginBottom: "var(--space-2)" }}
    />
  );
}
