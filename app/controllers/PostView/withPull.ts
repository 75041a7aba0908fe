/*
 * Follows a downward pan on the post's page with a small sign and fetches the post again if the
 * pan went far enough. The start of the pan decides whether it counts; the later events rely on
 * that decision in inPull.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tween } from "app/_helpers/tween";
import { flags } from "app/_helpers/y/platform";
import jQuery from "jquery";
import type { PostViewBase } from "./PostViewBase";

/** How far the finger has to pull, in pixels. */
const distanceToRefresh = 100;
/**
 * The sign's top offset at rest, where each pull starts and ends.
 */
const hiddenAt = -20;

/** In the phone shell a post is fetched anew when its page is pulled down from the upper edge. */
export const withPull = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    private inPull = false;

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "panstart .scrollablePadB": this.pullPost,
        "pandown .scrollablePadB": this.pullPost,
        "panend .scrollablePadB": this.pullPost,
      };
    }

    private pullPost({ type }: JQuery.TriggeredEvent, gesture?: HammerInput): void {
      // Dialogs do not have the sign.
      const [sign] = this.$("#postRefresh");
      if (!sign || !flags.isNative) return;
      const { deltaX = 0, deltaY = 0 } = gesture ?? {};
      if (type === "panstart") {
        // A pull counts only if it starts at the very top and with less than 5 pixels of sideways
        // movement; otherwise it is ordinary scrolling.
        this.inPull = Math.abs(deltaX) < 5 && this.scroller.scrollTop() === 0;
        if (this.inPull) jQuery(sign).css("top", hiddenAt).show();
      } else if (this.inPull && type === "pandown") {
        // The sign moves a third as far as the finger: 60 pixels put it at 0, and from 114 on it
        // stays at 18.
        jQuery(sign).css("top", Math.min(deltaY / 3 + hiddenAt, 18));
      } else if (this.inPull) {
        this.inPull = false;
        if (deltaY > distanceToRefresh) this.refreshUnder(sign);
        else tween(sign, 0.2, { top: hiddenAt });
      }
    }

    private refreshUnder(sign: HTMLElement): void {
      const icon = this.$("#postRefreshIcon");
      ZELTO.tweens.loaderStart(icon);
      this.refresh();
      this.listenToOnce(this.model, "sync error", () => {
        tween(sign, 0.15, { top: hiddenAt }, { onComplete: () => ZELTO.tweens.loaderKill(icon) });
      });
    }
  };
