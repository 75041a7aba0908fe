import { screenBody } from "app/_classes/screenBody";
import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { tween } from "app/_helpers/tween";
import jQuery from "jquery";
import "app/_css/client-main/unbuilt.css";

const Nothing = lazyScreen<StoreProps>(() => import("app/_components/UnbuiltScreen"));

/** Says in the place of a screen that there is none. */
export const showNothing = (paneId: string) => mountLazyScreen(paneId, Nothing);

export function showNothingWide(): void {
  showNothing("wideScreenViewContent");
  ZELTO.wideScreenView.localView();
}

const body = screenBody(() => import("./trayBody"));

/** A tray without its content. */
export class UnbuiltTray {
  trayOpened = false;
  private readonly id: string;

  constructor(id: string) {
    this.id = id;
  }

  protected slide(isOpen: boolean): void {
    if (isOpen === this.trayOpened) return;
    this.trayOpened = isOpen;
    const tray = jQuery(`#${this.id}`).show();
    const content = tray.find(".trayBody").show();
    const [element, place] = [tray.get(0), content.get(0)];
    if (isOpen && place) body.into(place, ({ draw }) => draw(place));
    else body.giveUp();
    const onComplete = () => content.toggle(this.trayOpened);
    if (element) tween(element, 0.3, { x: isOpen ? -(content.outerWidth() ?? 0) : 0 }, { onComplete });
    if (!isOpen) ZELTO.headerControls.closedTabStyle();
  }
}
