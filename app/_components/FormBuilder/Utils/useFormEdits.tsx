/*
 * Turns the actions of the form editor into steps on the edits that useKeptEdits holds. A step
 * receives the newest edits when it runs, so a dialog that was opened earlier does not bring back
 * an older state. Field labels and the form title share one dialog through openLabels. A new field
 * goes into the list first, and only then does the dialog ask for its labels.
 */
import { hideModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { useAppDispatch } from "app/_reducers/store";
import type { Field, FieldDraft, FormDraft, PreviewField } from "app/types/forms";
import { flushSync } from "react-dom";
import EditLabelsComponent, { type FieldChanges } from "../Components/EditLabelsComponent";
import { labelLocks } from "./fieldLocks";
import {
  addField,
  type FormEdits,
  type FormStatus,
  moveField,
  removeField,
  titleLabelOf,
  updateField,
} from "./formEdits";
import type { FieldTypeRow } from "./tables/FieldTypeTemplate";
import { templateOf } from "./tables/FormTypeTemplate";
import { useAsk } from "./useAsk";
import { useKeptEdits } from "./useKeptEdits";

/** The changes of a form, and the dialogs that ask for them. `onAdded` runs once a new field is in the list. */
export function useFormEdits(form: FormDraft, formStatus: FormStatus, onAdded: () => void) {
  const dispatch = useAppDispatch();
  const ask = useAsk();
  const { edits, change: setEdits, letGo } = useKeptEdits(form, formStatus);

  const openLabels = (field: PreviewField, names: string[], save: (changes: FieldChanges) => void, isNew = false) => {
    const saveAndClose = (changes: FieldChanges) => {
      // flushSync makes React draw the saved labels before the next lines run. Without it onAdded,
      // which scrolls the editor to its end, would measure the list at its old height.
      flushSync(() => save(changes));
      dispatch(hideModal());
      if (!isNew) return;
      onAdded();
      errorMsg(t("field_added_to_form"));
    };
    const locked = labelLocks(field, templateOf(form.form_type_name));
    ask({
      title: t("edit_labels"),
      showButton: false,
      body: <EditLabelsComponent field={field} names={names} locked={locked} isNew={isNew} save={saveAndClose} />,
      closeBehavior: isNew ? () => setEdits((before) => removeField(before, field.name)) : undefined,
    });
  };

  // `add` must pass its own result as the second argument: the `edits` of this drawing do not hold
  // the new field yet, so its name would be missing from `names`.
  const editLabels = (field: FieldDraft, { fields }: FormEdits = edits, isNew = false) => {
    const names = fields.map(({ name }) => name);
    openLabels(field, names, (changes) => setEdits((before) => updateField(before, field.name, changes)), isNew);
  };

  return {
    edits,
    letGo,
    // The merge is shallow: whoever changes one option must pass the whole `options` object, or
    // the others are lost.
    change: (changes: Partial<FormEdits>) => setEdits((before) => ({ ...before, ...changes, isChanged: true })),
    add(row: FieldTypeRow) {
      // The second press of a double click comes before the dialog covers the palette.
      if (ZELTO.store.getState().modals.modalType) return;
      // Only an edited form hands its id to the new field; new and cloned forms pass 0.
      const [changed, field] = addField(edits, row, formStatus === "edit" ? (form.form_id ?? 0) : 0);
      setEdits(() => changed);
      editLabels(field, changed, true);
    },
    editLabels: (field: FieldDraft) => editLabels(field),
    editTitle() {
      // The title is no real field, so it is dressed up as one for the dialog, and only the
      // `input` text of its label is kept.
      const label = { input: titleLabelOf({ title_label: edits.options.title_label }), post: "", search: "" };
      openLabels({ type: "title", name: "title", label }, [], (changes) => {
        const title_label = typeof changes.label === "object" ? changes.label.input : changes.label;
        setEdits((before) => ({ ...before, options: { ...before.options, title_label }, isChanged: true }));
      });
    },
    move: (name: string, direction: "up" | "down") => setEdits((before) => moveField(before, name, direction)),
    update: (name: string, changes: Partial<Field>) => setEdits((before) => updateField(before, name, changes)),
    remove: (name: string) =>
      ask({
        title: t("remove"),
        body: "Are you sure you would like to remove this field?",
        buttonFunc: () => setEdits((before) => removeField(before, name)),
      }),
  };
}
