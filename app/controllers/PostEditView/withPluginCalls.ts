import type { Mixable } from "app/_classes/mixins";
import type { PostEditViewBase } from "./PostEditViewBase";

interface Publishing extends PostEditViewBase {
  publishPost(): Promise<void>;
}

interface SaveOptions {
  publish?: unknown;
  /** Reads the post again afterwards. */
  fetch?: unknown;
}

/** How plug-in code saves the post in the tray, and hears of it: "postEdit:saveCalled". */
export const withPluginCalls = <Base extends Mixable<Publishing>>(base: Base) =>
  class extends base {
    override begin(): void {
      super.begin();
      if (this.saver) this.saver.onIdle = () => ZELTO.hooks.trigger("postEdit", "saveCalled", this.curPostId);
    }

    /** Saves the post, even a new one without any text. Returns false if there is no post in the tray. */
    save({ publish, fetch }: SaveOptions = {}): boolean {
      const { model: post } = this;
      if (!post || !(this.trayOpened || this.isMinimised())) return false;
      if (publish) void this.publishPost();
      else
        this.saver?.save(!this.curPostId).then(
          () => fetch && this.readAgain(post),
          // The member was already told that saving failed.
          () => {},
        );
      return true;
    }

    autoSaveDraft(delay: number): void {
      const { model: post } = this;
      setTimeout(() => this.model === post && this.save(), delay);
    }
  };
