/*
 * Adds to a form the rooms that use it, found through the folders that carry its form_id.
 */
import type { Form } from "../../app/types/forms.ts";
import type { Organisation } from "../organisation.ts";
import type { FormRecord } from "../records.ts";

export function presentForm(organisation: Organisation, form: FormRecord): Form {
  const folders = [...organisation.folders.values()].filter((folder) => folder.form_id === form.form_id);
  // The Set lists a room once, even if several of its folders use the form.
  const rooms = [...new Set(folders.map((folder) => folder.loop_id))].map((id) => organisation.rooms.get(id));
  return {
    ...form,
    loops: rooms
      .filter((room) => room !== undefined)
      .map(({ loop_id, name, loop_icon }) => ({ loop_id, name, icon: loop_icon })),
  };
}
