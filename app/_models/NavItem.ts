import { Model } from "app/_helpers/DataLayerOverride";
import { imageSize } from "app/_helpers/y/people";
import { isIE } from "app/_helpers/y/platform";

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

export class NavItem extends Model<Partial<NavEntry>> {
  static {
    NavItem.prototype.idAttribute = "uid";
  }

  override defaults(): Partial<NavEntry> {
    return { title: "", type: "link", parent: "0", loopType: "" };
  }

  override initialize(): void {
    const { iconSrc } = this.attributes;
    const size = isIE ? 34 : 120;
    if (iconSrc) this.set("iconSrc", imageSize(iconSrc, size, size, true));
  }
}
