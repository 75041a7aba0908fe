/*
 * Looks up the menu entry with the given key, loads its rooms and links, and draws them below a
 * header. The entry and its content are kept in one state, so the header and the list always
 * belong together. Until they arrive, a loader is shown.
 */
import Loader from "app/_components/elements/Loader";
import { DashboardSubHeader } from "app/_components/ManagementDashboards/Components/DashboardComponents";
import type { StoreProps } from "app/_components/mountLazyScreen";
import { decodeEntities } from "app/_helpers/y/format";
import { flags } from "app/_helpers/y/platform";
import styled from "app/theme/styled";
import type { MenuLink } from "app/types/menu";
import { useEffect, useState } from "react";
import { SubHeaderIcon } from "./Components/icons";
import { type CollectionContent, extractRoomsLinks } from "./collectionItems";
import ListItemController from "./Views/ListItemController";

const Panel = styled.div({ display: "flex", flexDirection: "column", height: "100%", background: "#e2e2e2" });

interface Props extends StoreProps {
  collectionKey: string;
}

/** The rooms and links that an entry of the menu gathers. It shows them as they were when it was opened. */
export default function Collection({ store, collectionKey }: Props) {
  const [shown, setShown] = useState<CollectionContent & { entry: MenuLink }>();
  useEffect(() => {
    // A single read without a subscription, so a later change of the menu does not run the effect
    // again.
    const { links_info } = store.getState().menu;
    const entry = Object.values(links_info).find(({ key }) => key === collectionKey);
    if (!entry) {
      // The entry was taken out of the menu. Going back must not lead here again.
      ZELTO.appRouter.navigate("/", { trigger: true, replace: true });
      return;
    }
    const opening = new AbortController();
    const { signal } = opening;
    // The menu's own links are spread last and win over a plugin's entry with the same key.
    extractRoomsLinks(entry, { ...ZELTO.navPlugins, ...links_info }, signal).then((content) => {
      // An aborted request does not reject here: `getRoomsInfo` catches it, and the promise
      // resolves with the links alone. Without this check that late result could replace the
      // content of the collection opened next.
      if (!signal.aborted) setShown({ entry, ...content });
    });
    // Runs when the screen is left and also before another key is loaded.
    return () => opening.abort();
  }, [store, collectionKey]);

  // After a change of key the state still holds the previous collection. Comparing the keys hides
  // it behind the loader until the new content is there.
  if (shown?.entry.key !== collectionKey) return <Loader loading />;
  const { entry, items, folders } = shown;
  return (
    <Panel>
      <DashboardSubHeader icon={<SubHeaderIcon src={entry.icon} />} label={decodeEntities()(entry.name)} />
      <ListItemController viewType={flags.isNative ? "wide" : "grid"} items={items} folders={folders} />
    </Panel>
  );
}
