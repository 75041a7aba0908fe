/*
 * Turns the nested menu into the flat list of rows that the editor draws. Starting from the top
 * level, or from the search results while a filter is on, it looks up each visible key, works out
 * its parent and neighbour, and puts the rows of its children right behind it. The place in each
 * node is what the dialog starts with.
 */
import { constructNode, findChildren, findItemInMenu, type MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import type { MenuState } from "app/_reducers/menuReducer";
import { getCorrectParentsAndSortAfter, getVisibleChildrenKeys } from "./utils";

const rowHeight = 33;

export interface EditorTreeNode extends MenuTreeNode {
  parent: string;
  /** The entry before it, or "top". */
  sortAfterKey: string;
}

export interface EditorRowProps {
  data: EditorTreeNode;
  isNested: boolean;
  /** Opens the dialog. */
  edit: () => void;
}

/** The rows from top to bottom, with all that the menu itself hides. A removed category leaves its entries behind. */
export function walkEditor(menu: MenuState, categoryKeysMarkedForRemoval: string[]): EditorTreeNode[] {
  const find = findItemInMenu({ ...menu, onEdit: true, unsortedDefaultHeight: rowHeight });
  const childrenOf = findChildren(menu);
  const visibleOf = getVisibleChildrenKeys(menu);
  const placeOf = getCorrectParentsAndSortAfter(menu, categoryKeysMarkedForRemoval);

  const rowsBelow = (above: MenuTreeNode): EditorTreeNode[] =>
    visibleOf(above.children).flatMap((itemKey) => {
      // The flag goes into the lookup, where it can affect the height that decides below whether
      // the row is listed.
      const itemIsFlaggedForRemoval = categoryKeysMarkedForRemoval.includes(itemKey);
      const { type, name, defaultHeight, ...info } = find({ itemKey, itemIsFlaggedForRemoval });
      const { correctedParent, correctedSortAfterKey } = placeOf({ itemKey, parentKey: above.itemKey });
      const node = {
        ...constructNode({ id: itemKey, itemKey, nestingLevel: above.nestingLevel + 1, type: String(type), name }),
        parent: correctedParent,
        sortAfterKey: correctedSortAfterKey,
        defaultHeight,
        info,
        children: childrenOf({ itemKey, type, onEdit: true }),
      };
      // An entry without height gets no row, but its children are still walked. They keep its key
      // as parent, by which the dialog recognises orphans.
      return defaultHeight > 0 ? [node, ...rowsBelow(node)] : rowsBelow(node);
    });

  return rowsBelow(constructNode({ children: menu.editorFilterView ? menu.filteredItems : menu.order }));
}
