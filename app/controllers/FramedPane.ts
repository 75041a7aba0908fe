import { View } from "app/_classes/View";
import { glide } from "app/_helpers/glide";
import type { Markup } from "app/_helpers/html";
import { unmountComponent } from "app/_helpers/y/page";
import jQuery from "jquery";

/** A pane over others. It shows a plug-in's page in a frame, or what the client itself draws: then it is "local". */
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

  /**
   * Without an address the frame is empty. A new element takes the old one's place: a frame that goes to another address
   * adds to the browser's history, and the next step back would change nothing but the frame.
   */
  protected load(address?: string): void {
    const [former] = jQuery<HTMLIFrameElement>(this.frame);
    const frame = former?.cloneNode() as HTMLIFrameElement | undefined;
    frame?.removeAttribute("src");
    if (frame && address) frame.src = address;
    if (frame) former?.replaceWith(frame);
  }

  protected appear(): void {
    this.el.style.display = "block";
    glide(this.el, 0.2, { opacity: 1 });
  }

  protected disappear(done: () => void): void {
    glide(this.el, 0.2, { opacity: 0 }, () => {
      this.el.style.display = "none";
      done();
    });
  }
}
