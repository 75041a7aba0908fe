import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";

interface Place {
  page: number;
  currentView: RoomCreatorState["currentView"];
  /** The room has a name. */
  allowContinue: boolean;
  /** The room also has a first folder with a name. */
  allowSave: boolean;
}

/** The buttons that lead on from a page. A new room is saved on the last page, a saved one on each. */
export function offeredSteps({ page, currentView, allowContinue, allowSave }: Place) {
  const isLast = page === 4;
  if (allowSave && (isLast || currentView === "edit_room")) return isLast ? ["save"] : ["continue", "save"];
  if (isLast) return ["required"];
  return allowContinue ? ["continue"] : [];
}
