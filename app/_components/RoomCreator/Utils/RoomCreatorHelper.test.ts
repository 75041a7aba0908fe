import { expect, it } from "vitest";
import { getDefaultRoomEntryTabAndListForFormTypes, getUniqueFormTypeNameForFolderList } from "./RoomCreatorHelper";

const forms = [
  { form_id: 1, form_type_name: "discussion" },
  { form_id: 2, form_type_name: "event" },
  { form_id: 4, form_type_name: "task" },
  { form_id: 5, form_type_name: "task" },
  { form_id: 8, form_type_name: "policy" },
] as const;

it.each([
  ["no folder", [], "details", 0],
  ["talk", [1], "details", 0],
  ["two forms of one type", [4, 5], "tasks", "openTasksMine"],
  ["two types", [2, 1], "details", 0],
  ["policies", [8], "policy", 0],
  ["a form that is gone", [2, 99], "events", "upcomingEvents"],
] as const)("a room with %s opens on its purpose", (_, ids, roomTabDefault, postListDefault) => {
  const folders = ids.map((form_id) => ({ form_id }));
  const types = getUniqueFormTypeNameForFolderList(folders, [...forms]);
  expect(getDefaultRoomEntryTabAndListForFormTypes(types)).toEqual({ roomTabDefault, postListDefault });
});
