import type { NavEntry } from "app/_models/NavItem";

/**
 * The menu as it was before `_components/Menu` took its place in the frame. It is not drawn any more: plug-in code adds
 * its entries here, reads all of them in `ZELTO.navItems`, and hears "render:leftNav" when they have changed.
 */
export class NavView {
  /** The entries of plug-ins. */
  readonly defaultItems: Partial<NavEntry>[] = [];
  /** And their keys. */
  readonly myPlugins: string[] = [];

  /** After the member's rooms have changed. */
  render(): void {
    import("./navItems").then(
      ({ buildNavItems }) => {
        buildNavItems(this.defaultItems);
        ZELTO.hooks.trigger("render", "leftNav");
      },
      // Nobody waits for it: without a connection the entries stay as they were.
      () => {},
    );
  }
}
