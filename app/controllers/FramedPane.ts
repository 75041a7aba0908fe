import { View } from "app/_classes/View";
import { glide } from "app/_helpers/glide";
import type { Markup } from "app/_helpers/html";
import { whileHere } from "app/_helpers/visit";
import { unmountComponent } from "app/_helpers/y/page";
import jQuery from "jquery";

/**
 * A pane over others. It shows either a plug-in's page in a frame, or content of the client itself: then its class is
 * "local".
 */
export class FramedPane extends View {
  private readonly frame: string;
  private readonly content: string;

  constructor(pane: string, frame: string, content: string) {
    super({ el: pane });
    this.frame = frame;
    this.content = content;
  }

  /** Without markup the content stays as it is: a component screen may have been mounted there. */
  protected showContent(markup?: string | Markup): void {
    jQuery(this.frame).css("z-index", 0).hide();
    if (markup !== undefined) {
      unmountComponent(this.content);
      jQuery(this.content).html(String(markup));
    }
    jQuery(this.content).css("z-index", 1).show();
    this.$el.addClass("local");
  }

  protected showPage(address: string): void {
    jQuery(this.content).css("z-index", 0).hide();
    this.load(address);
    jQuery(this.frame).css("z-index", 1).show();
    this.$el.removeClass("local");
  }

  protected get page(): HTMLIFrameElement | undefined {
    return jQuery<HTMLIFrameElement>(this.frame)[0];
  }

  /**
   * Loads a page into the frame; without an address the frame is emptied. The frame is replaced by a new element,
   * because a new address in the old one would add to the browser's history: the next step back would change only the
   * frame.
   */
  protected load(address?: string): void {
    const former = this.page;
    if (!former || (!address && !former.src)) return;
    const frame = former.cloneNode() as HTMLIFrameElement;
    frame.removeAttribute("src");
    if (address) frame.src = address;
    former.before(frame);
    former.removeAttribute("id");
    former.style.display = "none";
    // The old page has just been told that it closes, and may still have something to save.
    setTimeout(() => former.remove(), 300);
  }

  /**
   * Opens the pane after the navigation that brought the member here, because the navigation's events close what was
   * open before. If another navigation has followed at once, the pane stays closed: it would cover the new screen.
   */
  protected afterNavigation(open: () => void): void {
    const here = whileHere();
    setTimeout(() => {
      if (!here.aborted) open();
    }, 1);
  }

  protected appear(done?: () => void): void {
    if (this.el.style.display !== "block") this.el.style.opacity = "0";
    this.el.style.display = "block";
    glide(this.el, 0.2, { opacity: 1 }, done);
  }

  protected disappear(done: () => void): void {
    glide(this.el, 0.2, { opacity: 0 }, () => {
      this.el.style.display = "none";
      done();
    });
  }
}
