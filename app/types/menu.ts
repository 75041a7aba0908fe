import type { Flag } from "./flags.ts";

/** The left menu. Items are named by key: "l" and a room's id, "section…", "y…" for the built-in links. */
export interface MenuData {
  /** The top level. */
  order: string[];
  /** What each category holds: a tree. Always has `favoritesSection`, which is the member's own. */
  parents: Record<string, string[]>;
  categories_info: Record<string, MenuCategory>;
  /** The order of the keys decides where links go that no list places. */
  links_info: Record<string, MenuLink>;
  default_links_info: Record<string, MenuLink>;
  unsorted_zones_info: Record<string, LandingZone>;
  hidden: string[];
  default_links: Record<string, unknown>;
  total_items: number;
  order_info: Record<string, unknown>;
}

export interface MenuCategory {
  key: string;
  title: string;
  type: "category" | "section";
  /** The member's own. */
  expand: Flag;
  /** Where it was made, on those from the menu's editor. */
  parent?: string;
  sortAfter?: string;
}

/** What an administrator changed about one entry. A removal has neither a place nor `info`. */
export interface MenuUpdate {
  key: string;
  /** "link" for all that is no category. */
  itemType: "category" | "link";
  /** A category, "main" or "menuTrunk" for the top level, or the landing zone in which the entry stood. */
  parent?: string;
  /** The entry before it, or "top". */
  sortAfter?: string;
  action: "updated" | "new" | "removed";
  /** Milliseconds. */
  timestamp: number;
  /** Categories only. */
  info?: MenuCategory;
}

export interface MenuLink {
  key: string;
  id: string;
  type: "link";
  name: string;
  /** Rooms only. */
  loop_id?: number;
  loop_type?: string;
  /** Not on rooms. */
  link_type?: string;
  href?: string;
  /** Name in the icon table for default links, else the address of a picture. */
  icon?: string;
  /** What a collection shows: room ids as numbers or digits, or keys of links. */
  rooms?: (number | string)[];
}

/** Where unplaced rooms of a kind appear. */
export interface LandingZone {
  key: string;
  type: "landing_zone";
  name: string;
  map_name: string;
  form_type_name: string;
}

/** What a plug-in adds to the menu while its code runs. */
export interface NavPluginEntry {
  key: string;
  id: string;
  uid: string;
  type: "plugin";
  name: string;
  title: string;
  href: string;
  /** Address of a picture. */
  icon?: string;
  /** Key of the entry under which it wants to stand. */
  parent?: string;
  style?: string;
  iconFa?: string;
}

/** An entry of the classic left menu. */
export interface NavEntry {
  /** "l" and the id for a room. */
  uid: string;
  title: string;
  type: "link" | "section" | "unsorted" | "plugin";
  /** The section that it stands in; "0": none. */
  parent: string;
  loopType: string;
  id: string;
  href: string;
  /** Element id of an icon. */
  icon: string;
  iconSrc: string;
  iconFa: string;
  /** Inline style of a plug-in's icon. */
  style: string;
  /** The room's id, 0 for all other entries. */
  isLoop: number;
  /** "0": a closed section. */
  expand: "0" | "1";
  sort: number;
  placed: 0 | 1;
  parentPlaced: 0 | 1;
}
