import type { Flag } from "./flags.ts";

/** The left menu. Items are named by key: "l" and a room's id, "section…", "y…" for the built-in links. */
export interface MenuData {
  /** The keys on the top level, in their order. */
  order: string[];
  /**
   * The keys in each category. Categories may hold others, so this is a tree. Always has `favoritesSection`, which is
   * the member's own.
   */
  parents: Record<string, string[]>;
  categories_info: Record<string, MenuCategory>;
  /** The order of the keys is also the order of links that are in no list. */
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
  /** Whether the category is open, for this member. */
  expand: Flag;
  /** The place where the category was made. Only categories from the menu's editor have it. */
  parent?: string;
  sortAfter?: string;
}

/** What an administrator changed about one entry. A removal has neither a place nor `info`. */
export interface MenuUpdate {
  key: string;
  /** "link" for every entry that is no category. */
  itemType: "category" | "link";
  /** A category, "main" or "menuTrunk" for the top level, or the landing zone in which the entry was. */
  parent?: string;
  /** The entry before it, or "top". */
  sortAfter?: string;
  action: "updated" | "new" | "removed";
  /** The time of the change in milliseconds. */
  timestamp: number;
  /** Sent for categories only. */
  info?: MenuCategory;
}

export interface MenuLink {
  key: string;
  id: string;
  type: "link";
  name: string;
  /** Rooms only have this. */
  loop_id?: number;
  loop_type?: string;
  /** Rooms do not have this. */
  link_type?: string;
  href?: string;
  /** Name in the icon table for default links, else the address of a picture. */
  icon?: string;
  /** The content of a collection: room ids as numbers or digits, or keys of links. */
  rooms?: (number | string)[];
}

/** The place in the menu for rooms of one kind that nobody has placed. */
export interface LandingZone {
  key: string;
  type: "landing_zone";
  name: string;
  map_name: string;
  form_type_name: string;
}

/** An entry that a plug-in adds to the menu while its code runs. */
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
  /** Key of the entry under which the plug-in wants to be. */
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
  /** The section that holds the entry; "0" for none. */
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
  /** "0" if the section is closed. */
  expand: "0" | "1";
  sort: number;
  placed: 0 | 1;
  parentPlaced: 0 | 1;
}
