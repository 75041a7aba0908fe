import { useVirtualizer } from "@tanstack/react-virtual";
import { onFilter } from "app/_actions/menuActions";
import { fixNestedLine, type MenuTreeNode, walkMenu } from "app/_components/Menu/Helpers/menuTree";
import type { MenuState } from "app/_reducers/menuReducer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { debounce } from "es-toolkit";
import { useCallback, useMemo, useRef, useState } from "react";
import Header, { type MenuLock } from "./Header";
import ItemRenderer from "./ItemRenderer";

const filterWait = 500;

const List = styled.div({
  flex: 1,
  minHeight: 0,
  overflow: "hidden auto",
  overscrollBehavior: "contain",
  scrollbarWidth: "thin",
  scrollbarColor: "rgb(255 255 255 / 25%) transparent",
});

/** The text of the jump-to field. The menu follows when the member pauses. */
function useJumpTo() {
  const dispatch = useAppDispatch();
  const [text, setText] = useState("");
  const filter = useMemo(() => debounce((value: string) => dispatch(onFilter(value)), filterWait), [dispatch]);
  const type = (value: string) => {
    setText(value);
    filter(value);
  };
  const clear = useCallback(() => {
    setText("");
    filter.cancel();
    dispatch(onFilter(""));
  }, [dispatch, filter]);
  return { text, type, clear };
}

/** The rows of the menu, and how to open and close them. An entry keeps its state whatever later records say. */
function useRows(menu: MenuState) {
  const [openStates, setOpenStates] = useState(() => new Map<string, boolean>());
  // Plug-ins put their entries beside the store.
  const { navPlugins } = ZELTO;
  const { order, parents, categories_info, links_info, default_links_info, unsorted_zones_info, unsorted_children } =
    menu;
  const filteredItems = menu.filterView && menu.filteredItems;
  // biome-ignore lint/correctness/useExhaustiveDependencies: of the slice only these parts decide about the rows
  const rows = useMemo(
    () =>
      walkMenu(menu, ({ itemKey, isOpenByDefault }) => {
        if (!openStates.has(itemKey)) openStates.set(itemKey, isOpenByDefault);
        return openStates.get(itemKey) === true;
      }),
    [
      openStates,
      navPlugins,
      order,
      parents,
      categories_info,
      links_info,
      default_links_info,
      unsorted_zones_info,
      unsorted_children,
      filteredItems,
    ],
  );
  const toggle = useCallback(
    (itemKey: string) => setOpenStates((states) => new Map(states).set(itemKey, !states.get(itemKey))),
    [],
  );
  return { rows, isOpen: (itemKey: string) => openStates.get(itemKey) === true, toggle };
}

export default function TreeComponent({ menuLock }: { menuLock: MenuLock }) {
  const menu = useAppSelector((state) => state.menu);
  const { text, type, clear } = useJumpTo();
  const { rows, isOpen, toggle } = useRows(menu);
  const list = useRef<HTMLDivElement>(null);
  const isNested = fixNestedLine(menu);
  const keyOf = useCallback((index: number) => idOf(rows[index]), [rows]);
  const virtual = useVirtualizer({
    count: rows.length,
    getScrollElement: () => list.current,
    estimateSize: (index) => rows[index]?.defaultHeight ?? 0,
    getItemKey: keyOf,
    overscan: 10,
  });
  return (
    <>
      <Header text={text} onType={type} onClear={clear} menuLock={menuLock} />
      <List ref={list} className="menuScrollList scrollableContainer">
        <div style={{ position: "relative", height: virtual.getTotalSize() }}>
          {virtual.getVirtualItems().map(({ index, key, start, size }) => {
            const data = rows[index];
            return (
              data && (
                <ItemRenderer
                  key={key}
                  data={data}
                  top={start}
                  height={size}
                  isOpen={isOpen(data.itemKey)}
                  isNested={isNested({ data, locked: menuLock.value })}
                  locked={menuLock.value}
                  toggle={toggle}
                  showAll={clear}
                />
              )
            );
          })}
        </div>
      </List>
    </>
  );
}

/** An entry may stand in two categories. */
const idOf = (node: MenuTreeNode | undefined) => `${node?.parent}/${node?.itemKey}`;
