import { retryMenu, setRefreshFalse } from "app/_actions/menuActions";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useMedia } from "app/_helpers/hooks/useMedia";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useEffect, useState } from "react";
import Placeholder from "./Components/Placeholder";
import TreeComponent from "./Components/TreeComponent";
import { getLockedStateByDevice, setMenuLock } from "./Helpers/menuLock";

const Frame = styled.div({
  display: "flex",
  flexDirection: "column",
  height: "100%",
  background: "var(--menu-ground)",
});

/** Windows with room for an open menu: it covers those of phones, and fits beside the list and 500 px of a post. */
const roomy = ["(max-width: 800px)", "(min-width: 1156px)"];

/** The left menu: how members get everywhere. */
export default function Menu() {
  const dispatch = useAppDispatch();
  const isLoading = useAppSelector(({ menu }) => menu.isLoading);
  const hasFailed = useAppSelector(({ menu }) => menu.hasFailed);
  const refreshTree = useAppSelector(({ menu }) => menu.refreshTree);
  const [mayStartOpen] = useState(getLockedStateByDevice);
  const hasRoom = useMedia(roomy, [true, true], false);
  const [choice, setLocked] = useState<boolean>();
  const locked = choice ?? (mayStartOpen && hasRoom);

  useEffect(() => setMenuLock(locked), [locked]);

  // The tree follows the store by itself: by now it is drawn anew.
  useEffect(() => {
    if (refreshTree && !isLoading) dispatch(setRefreshFalse());
  }, [refreshTree, isLoading, dispatch]);

  if (hasFailed) {
    return (
      <Frame>
        <LoadFailed retry={() => dispatch(retryMenu())} />
      </Frame>
    );
  }
  return <Frame>{isLoading ? <Placeholder /> : <TreeComponent menuLock={{ value: locked, set: setLocked }} />}</Frame>;
}
