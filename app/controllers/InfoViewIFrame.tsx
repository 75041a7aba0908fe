import { safeAddress } from "app/_helpers/addresses";
import { mount } from "app/_helpers/mount";
import type { CSSProperties } from "react";

interface Options {
  /** The element that the page is drawn into. */
  el?: string | Element;
  /** The page that is shown from the start. */
  url?: string;
}

/** The frame has the height of the pane, because it does not grow with its content. */
const style: CSSProperties = { display: "block", width: "100%", height: "calc(100dvh - 105px)", border: 0 };

/** Shows a page in the information pane. No screen opens it; kept for plug-ins. */
export class InfoViewIFrame {
  private readonly el: string | Element;

  constructor({ el = "#infoViewContent", url }: Options = {}) {
    this.el = el;
    if (url) this.load(url);
  }

  load(address: string): void {
    const element = typeof this.el === "string" ? document.querySelector(this.el) : this.el;
    const page = safeAddress(address);
    if (!element || !page) return;
    mount(
      element,
      <iframe key={page} id="infoViewIFrame" src={page} title={ZELTO.appSettings?.app_name} style={style} />,
    );
    ZELTO.routes.infoUp();
  }
}

declare global {
  interface Zelto {
    infoViewIFrame: InfoViewIFrame;
  }
}
