/*
 * Hands out the menu with the pending edits applied, and the keys marked for removal. The memo
 * keeps the menu's identity until either slice changes, so memos built on it hold.
 */
import { MenuEditorHelper } from "app/_helpers/MenuEditorHelper";
import { useAppSelector } from "app/_reducers/store";
import { useMemo } from "react";

/** The menu as the administrator has arranged it so far. */
export function useEditedMenu() {
  const saved = useAppSelector((state) => state.menu);
  const edits = useAppSelector((state) => state.menuEditor);
  const { categoryKeysMarkedForRemoval } = edits;
  const menu = useMemo(() => MenuEditorHelper.getCorrectReference(edits, saved), [edits, saved]);
  return { menu, categoryKeysMarkedForRemoval };
}
