import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import type { CollectionFolder, CollectionRoom, LoopListFolders } from "app/types/collection";
import type { MenuLink, NavPluginEntry } from "app/types/menu";

type LinkRecord = MenuLink | NavPluginEntry;

export type CollectionItem =
  (CollectionRoom & { itemType: "room" }) | (LinkRecord & { itemType: "link"; loop_id?: number; loop_icon?: string });

export interface CollectionContent {
  items: CollectionItem[];
  folders: Record<string, CollectionFolder[]>;
}

/** The phone app shows a column ("wide"), all others cards of one width ("grid"). */
export type ViewType = "wide" | "grid";

const isRoomId = (entry: number | string) => /^\d+$/.test(String(entry));

function orderItemsBy<Id, Item>(ids: Id[], find: (id: Id) => Item | undefined): Item[] {
  return ids.map(find).filter((item) => item !== undefined);
}

/** If the rooms cannot be loaded, the collection still shows its links. */
async function getRoomsInfo(ids: (number | string)[], signal: AbortSignal): Promise<LoopListFolders | undefined> {
  if (ids.length === 0) return undefined;
  try {
    const path = `/looplist/1/folders.json?loop_ids=${ids.join(",")}`;
    return await requestOrThrow<LoopListFolders | undefined>(path, { signal });
  } catch (failure) {
    // With `error` in a good answer the service says that there are only links.
    const isOnlyLinks = failure instanceof ServiceError && failure.status === 200 && failure.body !== undefined;
    if (!isOnlyLinks) tellFailure(failure);
    return undefined;
  }
}

/** The rooms of a collection and then its links, in the order of the list. Those that no longer exist are left out. */
export async function extractRoomsLinks(
  { rooms: listed = [] }: MenuLink,
  links: Record<string, LinkRecord>,
  signal: AbortSignal,
): Promise<CollectionContent> {
  const roomIds = listed.filter(isRoomId);
  const linkKeys = listed.filter((entry) => !isRoomId(entry));
  const info = await getRoomsInfo(roomIds, signal);
  const roomOf = (id: number | string) => info?.rooms?.find((room) => Number(room?.loop_id) === Number(id));
  return {
    folders: info?.folders ?? {},
    items: [
      ...orderItemsBy(roomIds, roomOf).map((room) => ({ ...room, itemType: "room" as const })),
      ...orderItemsBy(linkKeys, (key) => links[key]).map((link) => ({ ...link, itemType: "link" as const })),
    ],
  };
}
