/** A room as a collection shows it. */
export interface CollectionRoom {
  loop_id: number;
  name: string;
  loop_icon?: string;
  icon?: string;
  /** An address that opens instead of the room's posts. */
  href?: string;
}

export interface CollectionFolder {
  folder_id: number;
  name: string;
}

export interface LoopListFolders {
  rooms?: CollectionRoom[];
  /** The folders by the room's id. */
  folders?: Record<string, CollectionFolder[]>;
}
