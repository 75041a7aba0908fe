import type { Markup } from "app/_helpers/html";
import type { NavEntry } from "app/types/menu";
import type { OlderMenu } from "./OlderMenu";

/**
 * The menu from before `_components/Menu`. Plug-ins add their entries here, read all entries in `ZELTO.navItems`, and
 * are told by the event "render:leftNav" when they have changed. The menu is drawn only if an organisation has an
 * element `leftNavLinks` in its page; otherwise it stays invisible.
 */
export class NavView {
  /** The entries of plug-ins. */
  readonly defaultItems: Partial<NavEntry>[] = [];
  /** The keys of the plug-ins' entries. */
  readonly myPlugins: string[] = [];
  /** Set to 1 by a tap on something in a section's header, so that the tap does not fold the section. */
  skipNextToggle: 0 | 1 = 0;
  /** The code that draws the menu. It is loaded when it is first needed. */
  menu: OlderMenu | undefined;

  private draw(run: (menu: OlderMenu) => void): void {
    import("./OlderMenu").then(
      ({ OlderMenu }) => {
        this.menu ??= new OlderMenu();
        run(this.menu);
      },
      // If the code cannot be loaded, the entries stay as they were.
      () => {},
    );
  }

  /** Draws the menu anew after the member's rooms have changed. */
  render(): void {
    this.draw((menu) => menu.build());
  }

  buildNavigation(): void {
    this.render();
  }

  replaceMenu(markup: Markup | string): void {
    this.draw((menu) => menu.replaceMenu(markup));
  }

  /** Sets the number of unread posts of an entry, such as "#navLinkl12". */
  navBubbleUpdate(selector: string, count?: number): void {
    this.menu?.navBubbleUpdate(selector, count);
  }

  /** Sets the number of other members who are in a chat room. */
  navOnlineUpdate(selector: string, count?: number): void {
    this.menu?.navOnlineUpdate(selector, count);
  }

  applyCollapsedStyle(): void {
    this.menu?.applyCollapsedStyle();
  }

  adjustIconColor(): void {
    this.menu?.adjustIconColor();
  }

  navChangeCollapse(): void {
    this.menu?.navChangeCollapse();
  }
}
