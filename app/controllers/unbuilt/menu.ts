import type { NavEntry } from "app/_models/NavItem";

/** The classic menu is never seen: the component menu takes its place. */
export class NavView {
  adjustIconColor(): void {}
  navBubbleUpdate(_selector: string, _count: number): void {}
  readonly defaultItems: Partial<NavEntry>[] = [];
  /** Keys of the entries that plug-ins have added. */
  readonly myPlugins: string[] = [];
}

export class LeftQuickNav {}

export class LeftMenuLock {}

export class NavEditorView {}

declare global {
  interface Zelto {
    leftQuickNav: LeftQuickNav;
    leftMenuLock: LeftMenuLock;
    navEditorView: NavEditorView;
  }
}
