/*
 * Chooses by the type of an entry which component draws its row, and adds the nesting line where
 * needed. It is memoised, so a row is drawn again only when one of its props changes.
 */
import type { MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import { memo } from "react";
import Category from "./Category";
import Link from "./Link";
import NestedTreeLine from "./NestedTreeLine";
import ShowAllButton from "./ShowAllButton";

interface Props {
  data: MenuTreeNode;
  isOpen: boolean;
  isNested: boolean;
  locked: boolean;
  /**
   * Takes the key, so that one stable function can serve all rows. A new function for each row
   * would defeat the memo.
   */
  toggle: (itemKey: string) => void;
  showAll: () => void;
}

/**
 * The width leaves out exactly the two side margins: 16 + 16 = 32 pixels.
 */
const parting = { width: "calc(100% - 32px)", margin: "0 16px", border: 0, borderTop: "1px solid #4a515a" };

/** One row of the menu. Scrolling does not draw it anew. */
const ItemRenderer = memo(function ItemRender({ showAll, toggle, isOpen, ...row }: Props) {
  // Holds data, isNested and locked, just what Link takes. isOpen was split off for Category.
  const { data, isNested } = row;
  return (
    <>
      {isNested && <NestedTreeLine data={data} />}
      {data.type === "landing_zone" && <hr className="menuParting" style={parting} />}
      {data.type === "button" && <ShowAllButton onClick={showAll} />}
      {(data.type === "link" || data.type === "plugin") && <Link {...row} />}
      {(data.type === "category" || data.type === "section") && (
        <Category {...row} isOpen={isOpen} toggle={() => toggle(data.itemKey)} />
      )}
    </>
  );
});

export default ItemRenderer;
