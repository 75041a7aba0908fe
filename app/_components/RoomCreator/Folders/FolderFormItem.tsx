/*
 * Draws one folder as a card in which the member edits its name, picks its form, opens a menu for
 * that form or removes the folder. The folder belongs to the parent: edits go up as partial
 * changes with the folder's id, and the only local state is whether the menu is open.
 */
import { keyframes } from "@emotion/react";
import DropDownMenu from "app/_components/Buttons/DropDownMenu";
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import IconButton from "app/_components/FormElements/IconButton";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import StaticAutoComplete from "app/_components/Pickers/Static/AutoComplete";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { Form } from "app/types/forms";
import type { EditedFolder } from "app/types/roomCreator";
import { useRef, useState } from "react";
import { fieldText, SoftLabel, softLabel } from "../Components/layout";
import { isSaved } from "../Utils/folders";

/**
 * Only the start is given, so the animation ends at the element's own opacity.
 */
const appear = keyframes({ from: { opacity: 0 } });

/**
 * The columns hold the picture, the name and the form. Up to 640px wide, the form moves below the
 * name and the picture spans both rows. The padding at the right keeps the fields clear of the
 * trash button, which Corner takes out of the flow.
 */
const Row = styled.div({
  display: "grid",
  gridTemplateColumns: "32px minmax(0, 1fr) minmax(0, 1fr)",
  gap: "var(--space-2) var(--space-3)",
  paddingRight: 36,
  "@media (max-width: 640px)": { gridTemplateColumns: "32px minmax(0, 1fr)", "> :last-child": { gridColumn: 2 } },
});

const Picture = styled.div({
  display: "grid",
  placeItems: "center",
  color: "var(--theme-ink-a)",
  fontSize: 20,
  "@media (max-width: 640px)": { gridRow: "span 2" },
});

const Corner = styled.div({ position: "absolute", top: 4, right: 4 });
const FormChoice = styled.div({ display: "flex", alignItems: "start", "> :first-of-type": { flex: 1, minWidth: 0 } });

/**
 * FoldersComponent extends this type too and passes these handlers on to each folder unchanged.
 */
export interface FolderActions {
  /**
   * Changes hold only some of the folder's fields: picking a form sends just form_id, while typing
   * a name sends the name with the present form_id.
   */
  updateFolderInfo: (id: EditedFolder["folder_id"], changes: Partial<EditedFolder>) => void;
  removeFolder: (id: EditedFolder["folder_id"]) => void;
  customizeForm: (formId: number, folderId: EditedFolder["folder_id"]) => void;
  previewForm: (formId: number) => void;
}

interface Props extends FolderActions {
  folder: EditedFolder;
  forms: Form[];
}

/** A folder and the form of its posts. Saved folders keep their form. */
export default function FolderFormItem({ folder, forms, ...actions }: Props) {
  const { folder_id, form_id, name, startAnimation } = folder;
  const more = useRef<HTMLDivElement>(null);
  const [isOpen, setOpen] = useState(false);
  // The form's id is both key and value: a form with id 7 named Task becomes label "Task", key 7,
  // value 7. The picker's choice is found by comparing key with the folder's form_id, and is
  // undefined if no form matches.
  const options = forms.map((form) => ({ label: form.name, key: form.form_id, value: form.form_id }));
  const preview = {
    label: t("preview_form"),
    icon: "eye",
    // A new folder may have no form yet, and then a press does nothing. The test is against
    // undefined, so an id of 0 would still count.
    onClick: () => form_id !== undefined && actions.previewForm(form_id),
  };
  const edit = {
    label: t("edit_form"),
    icon: "pen-to-square",
    onClick: () => form_id !== undefined && actions.customizeForm(form_id, folder_id),
  };
  // Spreading a falsy startAnimation adds nothing, so only folders that carry the flag fade in.
  // The field ids contain folder_id because several cards share the page, and the form's label
  // must lead to its own picker. The menu gets its anchor from a function because the ref is still
  // null during the first render. A saved folder has a read-only form picker and no edit entry in
  // the menu.
  return (
    <Container
      role="group"
      aria-label={name || "Folder"}
      border="left"
      styles={{ marginBottom: 0, ...(startAnimation && { animation: `${appear} 1s linear` }) }}
    >
      <Row>
        <Picture>
          <Icon name="folder" />
        </Picture>
        <div>
          <SoftLabel>Folder Name</SoftLabel>
          <Input
            title="Folder"
            hideLabel
            id={`folder_name${folder_id}`}
            name="folder_name"
            value={name}
            placeholder="Name"
            autoComplete="off"
            handleChange={(event) => actions.updateFolderInfo(folder_id, { form_id, name: event.target.value })}
            wrapperCSS={{ marginBottom: 0 }}
            inputCSS={fieldText}
          />
        </div>
        <div>
          <Label htmlFor={`folder_form${folder_id}`} styles={softLabel}>
            Form Name
          </Label>
          <FormChoice>
            <StaticAutoComplete
              id={`folder_form${folder_id}`}
              options={options}
              value={options.find(({ key }) => key === form_id)}
              onChange={(chosen) => chosen && actions.updateFolderInfo(folder_id, { form_id: chosen.value as number })}
              readOnly={isSaved(folder)}
              disableClearable
            />
            <div ref={more} className="formMoreOptions">
              <IconButton icon="ellipsis-vertical" title={t("more_options")} onClick={() => setOpen(true)} />
            </div>
          </FormChoice>
        </div>
      </Row>
      <Corner>
        <IconButton icon="trash" title="Remove folder" danger onClick={() => actions.removeFolder(folder_id)} />
      </Corner>
      <DropDownMenu
        open={isOpen}
        anchorEl={() => more.current}
        onClose={() => setOpen(false)}
        items={isSaved(folder) ? [preview] : [preview, edit]}
      />
    </Container>
  );
}
