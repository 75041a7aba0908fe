import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { requestOrThrow } from "app/_helpers/request";
import { tween } from "app/_helpers/tween";
import type { Atom, Post } from "app/types/posts";
import type { PostViewBase } from "../PostViewBase";

/** How far below the upper edge of the page a field comes to stand. */
const distance = 150;

/** Films and courses that must be seen to the end lie over the answer until they are. */
export const withRequirements = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .requireOverlay": this.showRequirement,
        "complete .requireOverlay": this.removeRequired,
      };
    }

    /** Leads to the fields that hold them, unless all is done and the page has not heard of it. */
    showRequirement(): void {
      this.removeRequired();
      const fields = ZELTO.forms.get(this.model.get("form_id") ?? 0)?.get("fields") ?? [];
      for (const field of fields) {
        const atoms = (this.content?.form[field.name]?.value ?? []) as Atom[];
        if (fieldOptions(field).allow_requirements && atoms.length > 0) this.pointAt(field.field_id);
      }
    }

    private pointAt(fieldId: number): void {
      const place = this.$(`.fieldId${fieldId}`);
      const [field] = place;
      const [scroller] = this.scroller;
      if (!field || !scroller || !this.box) return;
      const scrollTop = field.getBoundingClientRect().top - this.box.getBoundingClientRect().top - distance;
      tween(scroller, 1, { scrollTop }, { ease: "inOutQuad" });
      place.glowOut(10, "rgb(195, 0, 0)");
    }

    /** Something was finished: the service knows whether it was all. */
    async removeRequired(): Promise<void> {
      const { model: post } = this;
      const path = `/posts/${post.get("post_id")}.json`;
      const answer = await requestOrThrow<{ posts: Post[] }>(path).catch(() => undefined);
      if (Number(answer?.posts[0]?.completion_requirement_not_met) !== 0) return;
      post.set({ completion_requirement_not_met: 0 });
      if (this.model === post) this.$(".requireOverlay").removeAttr("style");
    }
  };
