import { onFilter } from "app/_actions/menuActions";
import { fixNestedLine, walkMenu } from "app/_components/Menu/Helpers/menuTree";
import { useJumpTo } from "app/_components/Menu/Hooks/useJumpTo";
import type { MenuState } from "app/_reducers/menuReducer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { useCallback, useEffect, useEffectEvent, useMemo, useState } from "react";
import Header, { type MenuLock } from "./Header";
import ItemRenderer from "./ItemRenderer";
import VirtualRows from "./VirtualRows";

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

/** The menu's editor writes its search results into the same slice. Afterwards the member's own search is repeated. */
function useOwnFilter(text: string) {
  const dispatch = useAppDispatch();
  const isEditorFiltering = useAppSelector(({ menu }) => menu.editorFilterView);
  const isFiltering = useAppSelector(({ menu }) => menu.filterView);
  const filterAgain = useEffectEvent(() => isFiltering && dispatch(onFilter(text)));
  useEffect(() => {
    if (!isEditorFiltering) filterAgain();
  }, [isEditorFiltering]);
}

export default function TreeComponent({ menuLock }: { menuLock: MenuLock }) {
  const menu = useAppSelector((state) => state.menu);
  const { text, type, clear } = useJumpTo(onFilter);
  useOwnFilter(text);
  const { rows, isOpen, toggle } = useRows(menu);
  const isNested = fixNestedLine(menu);
  return (
    <>
      <Header text={text} onType={type} onClear={clear} menuLock={menuLock} />
      <VirtualRows rows={rows}>
        {(data) => (
          <ItemRenderer
            data={data}
            isOpen={isOpen(data.itemKey)}
            isNested={isNested({ data, locked: menuLock.value })}
            locked={menuLock.value}
            toggle={toggle}
            showAll={clear}
          />
        )}
      </VirtualRows>
    </>
  );
}
