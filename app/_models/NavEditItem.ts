import { ListItem } from "app/_classes/DropList/ListItem";
import { registerTemplates, render } from "app/_helpers/render";
import { navEditItemTemplates } from "app/_templates/admin/left-nav/navEditItem";
import { type NavEntry, navDefaults } from "./NavItem";

registerTemplates(navEditItemTemplates);

/** An entry in the classic menu's editor. */
export class NavEditItem extends ListItem<Partial<NavEntry>> {
  static {
    NavEditItem.prototype.idAttribute = "uid";
  }

  override defaults(): Partial<NavEntry> {
    return navDefaults();
  }

  /** The end of a section follows its section. */
  override get className(): string {
    return this.get("type") === "sectionEnd" ? "dragLock" : "";
  }

  override template(entry: Partial<NavEntry>): string {
    return render(`${entry.type}Template`, entry);
  }
}
