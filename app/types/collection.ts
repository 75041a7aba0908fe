/** A room as a collection shows it. */
export interface CollectionRoom {
  loop_id: number;
  name: string;
  loop_icon?: string;
  icon?: string;
  /** Opens this address instead of its posts. */
  href?: string;
}

export interface CollectionFolder {
  folder_id: number;
  name: string;
}

export interface LoopListFolders {
  rooms?: CollectionRoom[];
  /** By the room's id. */
  folders?: Record<string, CollectionFolder[]>;
}
