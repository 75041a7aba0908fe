import type { Form } from "app/types/forms";
import type { EditedFolder } from "app/types/roomCreator";

/** An id for a folder that is not saved yet. Unlike those of saved folders, it is never a number. */
export const temporaryId = (): string => `_${Math.random().toString(36).slice(2, 11)}`;

export const isSaved = ({ folder_id }: Pick<EditedFolder, "folder_id">): boolean => Number.isInteger(Number(folder_id));

export const addNewFolder = (folders: EditedFolder[], forms: Form[]): EditedFolder[] => [
  ...folders,
  {
    loop_id: "temp",
    name: "",
    folder_id: temporaryId(),
    form_id: (forms.find((form) => form.form_type_name === "discussion") ?? forms[0])?.form_id,
    startAnimation: true,
  },
];

export const updateFolderInfo = (
  folders: EditedFolder[],
  folder_id: EditedFolder["folder_id"],
  loop_id: number,
  changes: Partial<EditedFolder>,
): EditedFolder[] =>
  folders.map((folder) => (folder.folder_id === folder_id ? { ...folder, ...changes, loop_id } : folder));

export const removeFolder = (folders: EditedFolder[], folder_id: EditedFolder["folder_id"]): EditedFolder[] =>
  folders.filter((folder) => folder.folder_id !== folder_id);

/** Gives the editor's new folders the ids under which the service has saved them, so that it makes none twice. */
export function adoptSavedFolders(folders: EditedFolder[], saved: EditedFolder[]): EditedFolder[] {
  const known = new Set(folders.map((folder) => folder.folder_id));
  const others = saved.filter((folder) => !known.has(folder.folder_id));
  return folders.map((folder) => {
    if (isSaved(folder)) return folder;
    const at = others.findIndex(({ name, form_id }) => name === folder.name && form_id === folder.form_id);
    return at < 0 ? folder : { ...folder, ...others.splice(at, 1)[0] };
  });
}
