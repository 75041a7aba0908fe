import type { Markup } from "app/_helpers/html";
import type { NavEntry } from "app/types/menu";
import type { OlderMenu } from "./OlderMenu";

/**
 * The menu as it was before `_components/Menu` took its place in the frame. Plug-in code adds its entries here, reads all
 * of them in `ZELTO.navItems`, and hears "render:leftNav" when they have changed. They are drawn only where an organisation
 * has an element `leftNavLinks` of its own in the page; elsewhere all of this does nothing.
 */
export class NavView {
  /** The entries of plug-ins. */
  readonly defaultItems: Partial<NavEntry>[] = [];
  /** And their keys. */
  readonly myPlugins: string[] = [];
  /** 1: the next tap on a section is for something in its header, and does not fold it. */
  skipNextToggle: 0 | 1 = 0;
  /** What draws it, from the first time on that somebody has asked for it. */
  menu: OlderMenu | undefined;

  private draw(run: (menu: OlderMenu) => void): void {
    import("./OlderMenu").then(
      ({ OlderMenu }) => {
        this.menu ??= new OlderMenu();
        run(this.menu);
      },
      // Nobody waits for it: without a connection the entries stay as they were.
      () => {},
    );
  }

  /** After the member's rooms have changed. */
  render(): void {
    this.draw((menu) => menu.build());
  }

  buildNavigation(): void {
    this.render();
  }

  replaceMenu(markup: Markup | string): void {
    this.draw((menu) => menu.replaceMenu(markup));
  }

  /** The number on an entry: "#navLinkl12". */
  navBubbleUpdate(selector: string, count?: number): void {
    this.menu?.navBubbleUpdate(selector, count);
  }

  /** How many others are in a chat room. */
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
