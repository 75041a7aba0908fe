import VirtualRows from "app/_components/Menu/Components/VirtualRows";
import { fixNestedLine } from "app/_components/Menu/Helpers/menuTree";
import { walkEditor } from "app/_components/MenuEditor/Helpers/editorTree";
import { useEditedMenu } from "app/_components/MenuEditor/Helpers/useEditedMenu";
import { useMemo } from "react";
import EditorItemRenderer from "./EditorItemRenderer";

/** All rows of the menu that is edited. Every category is open. */
export default function EditorTreeRenderer() {
  const { menu, categoryKeysMarkedForRemoval } = useEditedMenu();
  const rows = useMemo(() => walkEditor(menu, categoryKeysMarkedForRemoval), [menu, categoryKeysMarkedForRemoval]);
  // A search in the member's own menu has nothing to do with this one.
  const isNested = fixNestedLine({ ...menu, filterView: false, categoryKeysMarkedForRemoval });
  return (
    <VirtualRows rows={rows}>
      {(data) => <EditorItemRenderer data={data} isNested={isNested({ data, locked: true })} />}
    </VirtualRows>
  );
}
