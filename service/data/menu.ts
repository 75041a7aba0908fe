import type { LandingZone, MenuCategory, MenuData, MenuLink } from "../../app/types/menu.ts";

const byKey = <Item extends { key: string }>(items: Item[]) =>
  Object.fromEntries(items.map((item) => [item.key, item]));

const category = (key: string, title: string, more: Partial<MenuCategory> = {}): MenuCategory => ({
  key,
  title,
  type: "section",
  expand: 1,
  ...more,
});

const link = (key: string, name: string, more: Partial<MenuLink>): MenuLink => ({
  key,
  id: key,
  type: "link",
  name,
  ...more,
});

/** A link to a room. Its name, kind and icon are taken from the room itself. */
export const roomLink = (loop_id: number): MenuLink => link(`l${loop_id}`, "", { loop_id });

const zone = (key: string, name: string): LandingZone => ({
  key,
  type: "landing_zone",
  name,
  map_name: "",
  form_type_name: "",
});

/** The app's left menu. When it is sent to a member, their own settings and the rooms that they may see are added. */
export const createMenu = (): MenuData => ({
  order: [
    ...["yh", "ynf", "yu", "yuseman", "yd", "yea", "ypman"],
    ...["favoritesSection", "section1", "section3", "chatsSection", "directMessagesSection", "hiddenSection"],
    ...["loopsUnsorted", "pluginsUnsorted", "section4"],
  ],
  parents: {
    favoritesSection: [],
    section1: ["l12", "l15", "section2"],
    section2: ["l16"],
    section3: [],
    section4: ["pl8", "pl9", "pl10", "pl11"],
    chatsSection: ["l21"],
    directMessagesSection: [],
    hiddenSection: ["l17"],
  },
  categories_info: byKey([
    category("favoritesSection", "Favorites"),
    category("section1", "Projects", { type: "category" }),
    category("section2", "Archive", { type: "category", expand: 0 }),
    category("section3", "Empty", { type: "category" }),
    category("section4", "Plug-ins", { type: "category", expand: 0 }),
    category("chatsSection", "Team chat"),
    category("directMessagesSection", "Direct messages"),
    category("hiddenSection", "Hidden"),
  ]),
  links_info: byKey([
    ...[12, 15, 16, 17, 21, 30, 31, 32].map(roomLink),
    // A collection may name rooms by number, by digits or by the key of their link, and rooms that do not exist any
    // more.
    link("c1", "Onboarding", {
      link_type: "collection",
      icon: "pics/c1.png",
      href: "/collection/c1",
      rooms: [15, "x1", "12", 99],
    }),
    link("x1", "Handbook", { link_type: "external", icon: "", href: "/posts/345" }),
  ]),
  default_links_info: byKey([
    link("yh", "Home", { link_type: "default", icon: "faHome", href: "/" }),
    link("ynf", "Inbox", { link_type: "default", icon: "faEnvelope", href: "/notifications/?type=priority" }),
    link("yd", "My drafts", { link_type: "default", icon: "faEdit", href: "/posts?status=draft" }),
    // Administrators get the screen for managing members, everybody else a list of them.
    link("yu", "Members", { link_type: "default", icon: "faUsers", href: "/search?q=&form_id_i=11" }),
    link("yuseman", "Members", { link_type: "default", icon: "faUsers", href: "/membermanagement" }),
    link("yea", "Analytics", { link_type: "default", icon: "faChartPie", href: "/engagementanalytics" }),
    link("ypman", "Mini apps", { link_type: "default", icon: "faDatabase", href: "/platform" }),
  ]),
  unsorted_zones_info: byKey([zone("loopsUnsorted", "Unsorted rooms"), zone("pluginsUnsorted", "Unsorted plug-ins")]),
  hidden: [],
  default_links: {},
  total_items: 0,
  order_info: {},
});
