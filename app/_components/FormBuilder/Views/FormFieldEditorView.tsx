import {
  returnToSuspendedRoomCreator,
  saveEditForm,
  saveNewForm,
  setFormBuilderView,
} from "app/_actions/formBuilderActions";
import { hideModal, type ModalWrapperProps, openModal } from "app/_actions/modalActions";
import Button from "app/_components/FormElements/Button";
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import TextArea from "app/_components/FormElements/TextArea";
import { errorMsg } from "app/_helpers/y/feedback";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { FieldDraft, FormDraft, PreviewField } from "app/types/forms";
import { useRef, useState } from "react";
import { flushSync } from "react-dom";
import EditLabelsComponent, { type FieldChanges } from "../Components/EditLabelsComponent";
import { Controls, Editor, LeftPane, Palette, RightPane, Switches, TopControls } from "../Components/editorLayout";
import FieldList from "../Components/FieldList";
import FieldListView from "../Components/FieldListView";
import IconButton from "../Components/IconButton";
import { labelLocks } from "../Utils/fieldLocks";
import {
  addField,
  type FormEdits,
  type FormStatus,
  moveField,
  removeField,
  roomsOf,
  startEdits,
  titleLabelOf,
  toSentForm,
  updateField,
} from "../Utils/formEdits";
import { previewWithTitle } from "../Utils/previewWithTitle";
import type { FieldTypeRow } from "../Utils/tables/FieldTypeTemplate";
import { templateOf } from "../Utils/tables/FormTypeTemplate";

interface Props {
  form: FormDraft;
  formStatus: FormStatus;
}

/** Shapes one form. The service hears of it when all is saved. */
export default function FormFieldEditorView({ form, formStatus }: Props) {
  const t = (key: string, values?: Record<string, string | number>) => ZELTO.___.t(key, values);
  const dispatch = useAppDispatch();
  const isForRoom = useAppSelector((state) => state.roomCreator.suspendedState);
  const [edits, setEdits] = useState(() => startEdits(form, formStatus));
  const leftPane = useRef<HTMLDivElement>(null);
  const { form_type_name } = form;
  const template = templateOf(form_type_name);
  const { options } = edits;

  const change = (changes: Partial<FormEdits>) => setEdits((before) => ({ ...before, ...changes, isChanged: true }));
  const ask = (question: ModalWrapperProps) =>
    dispatch(openModal("CONFIRM", { wrapperStyle: { maxWidth: 400 }, ...question } satisfies ModalWrapperProps));

  const openLabels = (field: PreviewField, names: string[], save: (changes: FieldChanges) => void, isNew = false) => {
    const saveAndClose = (changes: FieldChanges) => {
      flushSync(() => save(changes));
      dispatch(hideModal());
      if (!isNew) return;
      leftPane.current?.scrollTo({ top: leftPane.current.scrollHeight });
      errorMsg(t("field_added_to_form"));
    };
    const locked = labelLocks(field, template);
    ask({
      title: t("edit_labels"),
      showButton: false,
      body: <EditLabelsComponent field={field} names={names} locked={locked} isNew={isNew} save={saveAndClose} />,
      closeBehavior: isNew ? () => setEdits((before) => removeField(before, field.name)) : undefined,
    });
  };
  const editLabels = (field: FieldDraft, { fields }: FormEdits, isNew = false) =>
    openLabels(
      field,
      fields.map(({ name }) => name),
      (changes) => setEdits((before) => updateField(before, field.name, changes)),
      isNew,
    );
  const editTitle = () => {
    const label = { input: titleLabelOf({ title_label: options.title_label }), post: "", search: "" };
    openLabels({ type: "title", name: "title", label }, [], (changes) => {
      const title_label = typeof changes.label === "object" ? changes.label.input : changes.label;
      setEdits((before) => ({ ...before, options: { ...before.options, title_label }, isChanged: true }));
    });
  };

  const add = (row: FieldTypeRow) => {
    // The second press of a double click comes before the dialog covers the palette.
    if (ZELTO.store.getState().modals.modalType) return;
    const [changed, field] = addField(edits, row, formStatus === "edit" ? (form.form_id ?? 0) : 0);
    setEdits(changed);
    editLabels(field, changed, true);
  };
  const remove = (name: string) =>
    ask({
      title: t("remove"),
      body: "Are you sure you would like to remove this field?",
      buttonFunc: () => setEdits((before) => removeField(before, name)),
    });

  const save = () => {
    const sent = toSentForm(form, formStatus, edits);
    if (!sent.form_id) {
      dispatch(saveNewForm(sent));
      return;
    }
    const saveEdit = () => dispatch(saveEditForm(Number(sent.form_id), sent));
    const smart_count = roomsOf(form).length;
    if (smart_count === 0) saveEdit();
    else {
      ask({
        title: t("edit_labels"),
        body: t("edit_form_message_again", { form_name: edits.name, smart_count }),
        buttonFunc: saveEdit,
      });
    }
  };
  const leave = () => dispatch(isForRoom ? returnToSuspendedRoomCreator() : setFormBuilderView("forms"));
  const cancel = () => (edits.isChanged ? ask({ body: t("form_builder_cancel_msg"), buttonFunc: leave }) : leave());

  return (
    <Editor>
      <LeftPane ref={leftPane}>
        <TopControls>
          <IconButton icon="arrow-left" title={t("cancel")} onClick={cancel} />
        </TopControls>
        <Input
          title={t("form_name")}
          name="form_name"
          type="text"
          autoComplete="off"
          value={edits.name}
          handleChange={({ target }) => change({ name: target.value })}
        />
        <TextArea
          title={t("form_description")}
          name="form_description"
          value={edits.description}
          inputCSS={{ height: 64, resize: "none" }}
          handleChange={({ target }) => change({ description: target.value })}
        />
        <Label>{t("additional_form_options")}</Label>
        <Switches>
          <CheckBoxSimple
            label="Hide Mention Field"
            checked={options.mentions === "disable"}
            handleChange={(isOn) => change({ options: { ...options, mentions: isOn ? "disable" : "" } })}
          />
          <CheckBoxSimple
            label="Hide Hashtag Field"
            checked={options.hashtags === "disable"}
            handleChange={(isOn) => change({ options: { ...options, hashtags: isOn ? "disable" : "" } })}
          />
        </Switches>
        <HorizontalLine styles={{ margin: "var(--space-3) 0 var(--space-4)", borderColor: "var(--line)" }} />
        {edits.fields.length > 0 && (
          <FieldList
            fields={edits.fields}
            template={template}
            hasTitle={form_type_name !== "profile"}
            editTitle={editTitle}
            edit={(field) => editLabels(field, edits)}
            remove={remove}
            move={(name, direction) => setEdits((before) => moveField(before, name, direction))}
            update={(name, changes) => setEdits((before) => updateField(before, name, changes))}
          />
        )}
      </LeftPane>
      <RightPane>
        <h2>Add Field</h2>
        <Palette>
          <FieldListView add={add} />
        </Palette>
        <Controls>
          <Button type="cancel" action={cancel}>
            {t("cancel")}
          </Button>
          <Button
            type="button"
            styles={{
              background: "var(--paper)",
              color: "var(--theme-ink-a)",
              boxShadow: "inset 0 0 0 1px var(--line)",
            }}
            action={() => dispatch(previewWithTitle({ ...edits, form_type_name }))}
          >
            {t("preview")}
          </Button>
          {edits.isChanged && (
            <Button type="button" action={save}>
              {t("save")}
            </Button>
          )}
        </Controls>
      </RightPane>
    </Editor>
  );
}
