import { Collection } from "app/_helpers/DataLayerOverride";
import { NavItem } from "app/_models/NavItem";
import jQuery from "jquery";

const quietly = { silent: true };

/** The entries of the classic left menu. */
export class NavItems extends Collection<NavItem> {
  static {
    NavItems.prototype.model = NavItem;
    NavItems.prototype.comparator = "sort";
  }

  /** Puts the listed entries first, all others after them in their present order. The caller sorts afterwards. */
  newSortOrder(order: string[]): void {
    const listed = order.map((uid) => this.get(uid)).filter((item) => item !== undefined);
    const others = this.models.filter((item) => !listed.includes(item));
    for (const item of listed) item.set("placed", 1);
    for (const [index, item] of [...listed, ...others].entries()) item.set("sort", index + 1);
    placeNewcomers();
  }

  /** Connects each entry's view with its element in the page. */
  registerClicks(): void {
    for (const { id, attributes, view } of this.models) view.setElement(jQuery(`#${attributes.id || `navLink${id}`}`));
  }
}

/** Puts rooms and plug-ins that no order has placed at the menu's place for new ones. */
function placeNewcomers(): void {
  const { navItems } = ZELTO;
  const rooms = navItems.get("loopsUnsorted");
  for (const item of navItems.models) {
    if (!rooms || !item.get("isLoop") || item.get("parent") !== "loops" || item.get("placed")) continue;
    item.set({ sort: rooms.get("sort"), parent: rooms.get("parent") }, quietly);
  }
  const plugins = navItems.get("pluginsUnsorted");
  for (const uid of ZELTO.appView.navView.myPlugins) {
    const item = navItems.get(uid);
    if (!plugins || !item) continue;
    if (!item.get("parentPlaced")) item.set("parent", plugins.get("parent"), quietly);
    if (!item.get("placed")) item.set("sort", plugins.get("sort"), quietly);
  }
}

declare global {
  interface Zelto {
    navItems: NavItems;
  }
}
