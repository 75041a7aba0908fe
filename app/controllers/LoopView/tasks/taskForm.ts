import { renewForm } from "app/_actions/newForms";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import type { Loop } from "app/_models/Loop";
import { statusesOf } from "app/controllers/postListItemView/RowDetails";
import type { Field } from "app/types/forms";
import type { Folder } from "app/types/rooms";
import type { TaskOptions } from "./options";

const foldersOf = (room: Loop) => recordsIn(room.get("folders")) as unknown as Folder[];

/** The fields of a form. If the form could not be had when the room was opened, it is asked for once more. */
export async function fieldsOf(formId: number): Promise<Field[]> {
  if (!ZELTO.forms.get(formId)) await renewForm(formId).catch(() => {});
  return ZELTO.forms.get(formId)?.get("fields") ?? [];
}

/** In a group task, each assignee reports their own progress. The first folder decides for the whole room. */
export async function hasGroupTasks(room: Loop): Promise<boolean> {
  const [first] = foldersOf(room);
  if (!first || !["task", "group_task"].includes(first.form_type_name)) return false;
  return (await fieldsOf(first.form_id)).some(({ name }) => name === "viewer_input");
}

/** Whether tasks with these fields have a priority, and their possible statuses. */
export function taskProperties(fields: Field[]): Pick<TaskOptions, "formHasPriority" | "validDoneValues"> {
  const status = fields.findLast(({ name }) => name === "done" || name === "viewer_input");
  return {
    formHasPriority: fields.some(({ name }) => name === "priority"),
    validDoneValues: status ? statusesOf(status) : [],
  };
}

/** If the room has several task forms, the one of the last folder counts. */
export function propertiesOfRoom(room: Loop): ReturnType<typeof taskProperties> {
  const forms = foldersOf(room).map(({ form_id }) => ZELTO.forms.get(form_id));
  const form = forms.findLast((each) => each?.get("form_type_name") === "task");
  return taskProperties(form?.get("fields") ?? []);
}
