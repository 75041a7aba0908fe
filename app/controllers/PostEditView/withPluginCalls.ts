import type { Mixable } from "app/_classes/mixins";
import type { PostEditViewBase, SaveOptions } from "./PostEditViewBase";
import type { PostDesk } from "./postDesks";

/** Milliseconds between two looks for changes. */
const lookEvery = 10_000;

/** Posts whose looks for changes are told. */
const told = new WeakSet<PostDesk>();

/** How plug-in code saves the post in the tray, and hears of it: "postEdit:saveCalled". */
export const withPluginCalls = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    /** From the first change on plug-ins hear of each look for changes, also of those that find none. */
    override markDirty(delay?: number): void {
      super.markDirty(delay);
      const { desk } = this;
      if (!desk || told.has(desk)) return;
      told.add(desk);
      const tell = () => {
        if (this.desk !== desk) return;
        this.tellIfSaved(desk);
        setTimeout(tell, lookEvery);
      };
      setTimeout(tell, lookEvery);
    }

    private tellIfSaved({ manuscript, id }: PostDesk): void {
      if (!manuscript.hasNews) ZELTO.hooks.trigger("postEdit", "saveCalled", id);
    }

    /** Saves the post, even a new one without any text. Returns false if there is no post in the tray. */
    override save({ publish, fetch }: SaveOptions = {}): boolean {
      const { model: post, desk } = this;
      if (!desk) return false;
      if (publish) {
        void this.publishPost();
        return true;
      }
      desk.takeWords();
      this.tellIfSaved(desk);
      const isSaved = desk.id === undefined ? desk.needId() : desk.save();
      isSaved.then(
        () => fetch && this.readAgain(post),
        // The member was already told that saving failed.
        () => {},
      );
      return true;
    }

    override autoSaveDraft(delay: number): void {
      const { model: post } = this;
      setTimeout(() => this.model === post && this.save(), delay);
    }
  };
