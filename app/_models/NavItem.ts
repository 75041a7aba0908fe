import { Model } from "app/_helpers/DataLayerOverride";
import { imageSize } from "app/_helpers/y/people";
import { isIE } from "app/_helpers/y/platform";

/** An entry of the classic left menu, and of its editor. */
export interface NavEntry {
  /** "l" and the id for a room. */
  uid: string;
  title: string;
  type: "link" | "section" | "unsorted" | "plugin" | "chat" | "sectionEnd";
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

export const navDefaults = (): Partial<NavEntry> => ({ title: "", type: "link", parent: "0", loopType: "" });

export interface NavRow {
  generateHtml(withChats?: boolean): string;
  setElement(selector: string): unknown;
}

export class NavItem extends Model<Partial<NavEntry>> {
  static {
    NavItem.prototype.idAttribute = "uid";
  }

  /** Draws the entries. The menu says what, when it loads. */
  static Row?: new (options: {
    model: NavItem;
  }) => NavRow;

  declare view?: NavRow;

  override defaults(): Partial<NavEntry> {
    return navDefaults();
  }

  override initialize(): void {
    if (NavItem.Row) this.view = new NavItem.Row({ model: this });
    const { iconSrc, isLoop, uid } = this.attributes;
    const size = isIE ? 34 : 120;
    if (iconSrc) this.set("iconSrc", imageSize(iconSrc, size, size, true));
    const room = isLoop ? ZELTO.loops.get(isLoop) : undefined;
    if (!room) return;
    this.listenTo(room, "change:unread", () =>
      ZELTO.appView?.navView.navBubbleUpdate(`#navLink${uid}`, room.get("unread") ?? 0),
    );
  }
}
