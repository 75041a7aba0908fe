/*
 * Draws the editor of one form: its name, description, switches and fields on the left, the
 * palette of field types on the right. Inputs and field actions go through useFormEdits, which
 * keeps the changes outside this component as well. Saving converts the edits with toSentForm and
 * picks the action for a new or an existing form. Leaving drops the kept changes and returns to
 * the list of forms or to the suspended room creator.
 */
import {
  returnToSuspendedRoomCreator,
  saveEditForm,
  saveNewForm,
  setFormBuilderView,
} from "app/_actions/formBuilderActions";
import Button from "app/_components/FormElements/Button";
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import IconButton from "app/_components/FormElements/IconButton";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import TextArea from "app/_components/FormElements/TextArea";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { FormDraft } from "app/types/forms";
import { useRef } from "react";
import { Controls, Editor, LeftPane, Palette, RightPane, Switches, TopControls } from "../Components/editorLayout";
import FieldList from "../Components/FieldList";
import FieldListView from "../Components/FieldListView";
import { type FormStatus, roomsOf, toSentForm } from "../Utils/formEdits";
import { previewWithTitle } from "../Utils/previewWithTitle";
import { templateOf } from "../Utils/tables/FormTypeTemplate";
import { useAsk } from "../Utils/useAsk";
import { useFormEdits } from "../Utils/useFormEdits";

interface Props {
  /**
   * The edits start from this form at the first drawing only. Another form needs a new instance of
   * the editor, which ViewsController brings about by changing the key.
   */
  form: FormDraft;
  formStatus: FormStatus;
}

/** Edits one form. Nothing is sent until the whole form is saved. */
export default function FormFieldEditorView({ form, formStatus }: Props) {
  const dispatch = useAppDispatch();
  const ask = useAsk();
  // Decides where leaving leads: any value but null, even 0, means that a room creator waits for
  // the member's return.
  const isForRoom = useAppSelector((state) => state.roomCreator.customizeFromFolderID !== null);
  const leftPane = useRef<HTMLDivElement>(null);
  // Scrolls to the full height of the pane, where a field that was just added stands. It relies on
  // the list being drawn already, which useFormEdits ensures before it calls this.
  const showLastField = () => leftPane.current?.scrollTo({ top: leftPane.current.scrollHeight });
  // What remains in `fieldActions` is handed to FieldList as props, so anything new that
  // useFormEdits returns ends up there too unless it is picked out here.
  const { edits, letGo, change, add, ...fieldActions } = useFormEdits(form, formStatus, showLastField);
  const { form_type_name } = form;
  const { options } = edits;

  const save = () => {
    // The id in the converted form, not formStatus, decides between creating and changing.
    const sent = toSentForm(edits, formStatus);
    if (!sent.form_id) {
      // letGo is passed along instead of being called here, so that the kept changes are not
      // dropped before the save has even begun.
      dispatch(saveNewForm(sent, letGo));
      return;
    }
    // The state before the changes goes along with the new one.
    const saveEdit = () => dispatch(saveEditForm(edits.before, sent, letGo));
    const smart_count = roomsOf(form).length;
    // A form that no room uses is saved at once. With 3 rooms the dialog opens first, names the
    // form and passes 3 as smart_count, and saveEdit waits for its button.
    if (smart_count === 0) saveEdit();
    else {
      ask({
        title: t("edit_labels"),
        body: t("edit_form_message_again", { form_name: edits.name, smart_count }),
        buttonFunc: saveEdit,
      });
    }
  };
  const leave = () => {
    // Without this the given-up changes would be restored the next time the same form is opened
    // with the same status.
    letGo();
    dispatch(isForRoom ? returnToSuspendedRoomCreator() : setFormBuilderView("forms"));
  };
  // Asks only when there is something to lose. Restored changes carry their isChanged mark with
  // them, so they count as well, and the save button shows for them from the start.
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
            template={templateOf(form_type_name)}
            hasTitle={form_type_name !== "profile"}
            {...fieldActions}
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
