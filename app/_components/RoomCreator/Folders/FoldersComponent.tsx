/*
 * Lists the room's folders as cards that share the same forms and handlers, and lets the member
 * add another. It keeps no list of its own, so a new folder appears once the parent passes it in.
 */
import Button from "app/_components/FormElements/Button";
import { t } from "app/_helpers/translator";
import type { Form } from "app/types/forms";
import type { EditedFolder } from "app/types/roomCreator";
import { Heading, Note, Page } from "../Components/layout";
import FolderFormItem, { type FolderActions } from "./FolderFormItem";

export interface FoldersProps extends FolderActions {
  forms: Form[];
  folders: EditedFolder[];
  addNewFolder: () => void;
}

/** The second page: where posts go, and what members fill in there. */
export default function FoldersComponent({ forms, folders, addNewFolder, ...actions }: FoldersProps) {
  // Used twice: above the list, and again at full width below it from the fifth folder on, where
  // the first button may be out of sight.
  const add = (width: string) => (
    <Button type="button" onClick={addNewFolder} styles={{ width, margin: 0, justifySelf: "start" }}>
      {t("add_folder")}
    </Button>
  );
  // The key ties a card's open menu to its folder, so folder ids must be unique.
  return (
    <Page id="room-creator--folders-container" style={{ minHeight: 600, alignContent: "start" }}>
      <Heading>{t("folders_and_forms")}</Heading>
      {add("auto")}
      <Note>{t("room_creator_folder_form_blurb")}</Note>
      {folders.map((folder) => (
        <FolderFormItem key={folder.folder_id} folder={folder} forms={forms} {...actions} />
      ))}
      {folders.length > 4 && add("100%")}
    </Page>
  );
}
