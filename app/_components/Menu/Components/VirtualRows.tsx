import type { MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import styled from "app/theme/styled";
import { type ReactNode, type RefObject, useCallback, useEffect, useRef, useState } from "react";

const List = styled.div({
  flex: 1,
  minHeight: 0,
  overflow: "hidden auto",
  overscrollBehavior: "contain",
  scrollbarWidth: "thin",
  scrollbarColor: "rgb(255 255 255 / 25%) transparent",
});

const Rows = styled.ul({ position: "relative", margin: 0, padding: 0, listStyle: "none" });

const Place = styled.li({
  display: "grid",
  position: "absolute",
  top: 0,
  width: "100%",
  alignContent: "center",
  // A long name leaves room for the buttons after it.
  gridTemplateColumns: "minmax(0, 1fr)",
  // A change in one row does not lay out the others anew.
  contain: "strict",
});

interface Props<Node> {
  rows: Node[];
  /** Best a memoised component: then scrolling draws the places of the rows anew, but not their content. */
  children: (row: Node) => ReactNode;
}

/** How far above and below the part in view rows are in the page already, in pixels. */
const margin = 300;

/** The part of the list that is in view. It changes in steps, for most scrolling brings no other rows. */
function useView(list: RefObject<HTMLElement | null>) {
  const [view, setView] = useState({ from: 0, to: innerHeight });
  const look = useCallback(() => {
    const { scrollTop, clientHeight } = list.current ?? { scrollTop: 0, clientHeight: 0 };
    const step = margin / 2;
    const from = Math.floor(scrollTop / step) * step;
    const to = Math.ceil((scrollTop + clientHeight) / step) * step;
    setView((before) => (before.from === from && before.to === to ? before : { from, to }));
  }, [list]);
  useEffect(() => {
    const sizes = new ResizeObserver(look);
    if (list.current) sizes.observe(list.current);
    return () => sizes.disconnect();
  }, [list, look]);
  return { from: view.from - margin, to: view.to + margin, look };
}

/** A menu of any length. Only the rows in view are in the page. */
export default function VirtualRows<Node extends MenuTreeNode>({ rows, children }: Props<Node>) {
  const list = useRef<HTMLDivElement>(null);
  const { from, to, look } = useView(list);
  let height = 0;
  const places = rows.map((row) => {
    const start = height;
    height += row.defaultHeight;
    return { row, start };
  });
  return (
    <List ref={list} className="menuScrollList scrollableContainer" onScroll={look}>
      <Rows style={{ height }}>
        {places.map(
          ({ row, start }, index) =>
            start < to &&
            start + row.defaultHeight > from && (
              <Place
                key={idOf(row)}
                aria-setsize={rows.length}
                aria-posinset={index + 1}
                style={{ height: row.defaultHeight, transform: `translateY(${start}px)` }}
              >
                {children(row)}
              </Place>
            ),
        )}
      </Rows>
    </List>
  );
}

/** An entry may be in two categories. */
const idOf = ({ parent, itemKey }: MenuTreeNode) => `${parent}/${itemKey}`;
