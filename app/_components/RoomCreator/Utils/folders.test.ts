import { expect, it } from "vitest";
import { adoptSavedFolders, isSaved, temporaryId, updateFolderInfo } from "./folders";

it("a folder counts as saved by its id", () => {
  expect([12, "12", "_12", temporaryId()].map((folder_id) => isSaved({ folder_id }))).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

it("a changed folder keeps its place and belongs to the room", () => {
  const folders = [
    { folder_id: 12, name: "News" },
    { folder_id: "_a", name: "", loop_id: "temp" as const },
  ];
  const changed = updateFolderInfo(folders, "_a", 5, { name: "Travel" });
  expect(changed).toEqual([folders[0], { folder_id: "_a", name: "Travel", loop_id: 5 }]);
});

it("new folders take the ids that the service gave them, each its own", () => {
  const folders = [
    { folder_id: 12, name: "News", form_id: 1 },
    { folder_id: "_a", name: "Travel", form_id: 1 },
    { folder_id: "_b", name: "Travel", form_id: 1 },
    { folder_id: "_c", name: "Later", form_id: 1 },
  ];
  const saved = [14, 13, 12].map((folder_id) => ({
    folder_id,
    name: folder_id === 12 ? "News" : "Travel",
    form_id: 1,
  }));
  expect(adoptSavedFolders(folders, saved).map(({ folder_id }) => folder_id)).toEqual([12, 14, 13, "_c"]);
});
