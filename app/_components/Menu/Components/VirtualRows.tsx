import { useVirtualizer } from "@tanstack/react-virtual";
import type { MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import styled from "app/theme/styled";
import { type ReactNode, useCallback, useRef } from "react";

const List = styled.div({
  flex: 1,
  minHeight: 0,
  overflow: "hidden auto",
  overscrollBehavior: "contain",
  scrollbarWidth: "thin",
  scrollbarColor: "rgb(255 255 255 / 25%) transparent",
});

const Place = styled.div({
  display: "grid",
  position: "absolute",
  top: 0,
  width: "100%",
  alignContent: "center",
  // A long name gives way to the buttons behind it.
  gridTemplateColumns: "minmax(0, 1fr)",
  // What changes in a row leaves the others alone.
  contain: "strict",
});

interface Props<Node> {
  rows: Node[];
  /** Best a memoised component: scrolling draws the places anew, not what stands in them. */
  children: (row: Node) => ReactNode;
}

/** A menu of any length. Only the rows in view are in the page. */
export default function VirtualRows<Node extends MenuTreeNode>({ rows, children }: Props<Node>) {
  const list = useRef<HTMLDivElement>(null);
  const keyOf = useCallback((index: number) => idOf(rows[index]), [rows]);
  const virtual = useVirtualizer({
    count: rows.length,
    getScrollElement: () => list.current,
    estimateSize: (index) => rows[index]?.defaultHeight ?? 0,
    getItemKey: keyOf,
    overscan: 10,
  });
  return (
    <List ref={list} className="menuScrollList scrollableContainer">
      <div style={{ position: "relative", height: virtual.getTotalSize() }}>
        {virtual.getVirtualItems().map(({ index, key, start, size }) => {
          const row = rows[index];
          return (
            row && (
              <Place key={key} style={{ height: size, transform: `translateY(${start}px)` }}>
                {children(row)}
              </Place>
            )
          );
        })}
      </div>
    </List>
  );
}

/** An entry may stand in two categories. */
const idOf = (node: MenuTreeNode | undefined) => `${node?.parent}/${node?.itemKey}`;
