/*
 * Keeps a menu entry together with its row, and passes changes of the linked room's unread count
 * on to the menu.
 */
import { NavListItem } from "app/_classes/NavListItem";
import { Model } from "app/_helpers/DataLayerOverride";
import { imageSize } from "app/_helpers/y/people";
import { isIE } from "app/_helpers/y/platform";
import type { NavEntry } from "app/types/menu";

export class NavItem extends Model<Partial<NavEntry>> {
  static {
    NavItem.prototype.idAttribute = "uid";
  }

  /** The entry's row in the menu. */
  declare view: NavListItem;

  override defaults(): Partial<NavEntry> {
    return { title: "", type: "link", parent: "0", loopType: "" };
  }

  override initialize(): void {
    const { iconSrc, isLoop } = this.attributes;
    const size = isIE ? 34 : 120;
    // Must precede the row, which is then built from the resized address.
    if (iconSrc) this.set("iconSrc", imageSize(iconSrc, size, size, true));
    this.view = new NavListItem({ model: this });
    // `isLoop` serves as the room's id; an entry without a known room gets no listener.
    const room = isLoop && ZELTO.loops.get(isLoop);
    if (!room) return;
    this.listenTo(room, "change:unread", (_, unread: number) =>
      ZELTO.appView.navView.navBubbleUpdate(`#navLink${this.id}`, unread),
    );
  }
}
