import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { requestOrThrow } from "app/_helpers/request";
import { tween } from "app/_helpers/tween";
import type { Atom, Post } from "app/types/posts";
import type { PostViewBase } from "../PostViewBase";

/** How many pixels below the upper edge of the page a field is after scrolling to it. */
const distance = 150;

/** An overlay covers the answer until all required films and courses were seen to the end. */
export const withRequirements = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .requireOverlay": this.showRequirement,
        "complete .requireOverlay": this.removeRequired,
      };
    }

    /** Leads to the fields with required attachments, and asks the service whether all are finished by now. */
    override showRequirement(): void {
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

    /** Removes the overlay if the service says that everything required is finished. */
    async removeRequired(): Promise<void> {
      const { model: post } = this;
      const path = `/posts/${post.get("post_id")}.json`;
      const answer = await requestOrThrow<{ posts: Post[] }>(path).catch(() => undefined);
      if (Number(answer?.posts[0]?.completion_requirement_not_met) !== 0) return;
      post.set({ completion_requirement_not_met: 0 });
      if (this.model === post) this.$(".requireOverlay").removeAttr("style");
    }
  };
