/*
 * Follows or bookmarks the open post, and opens members' profiles. Both marks work alike: a show
 * function writes the state into the post's model and then onto the page, a save function sends
 * it, and saveChoice gets both, with the state before and after the tap. The follow button goes
 * through the host's follow rather than calling the method here directly.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { saveChoice } from "app/_helpers/saveChoice";
import { t } from "app/_helpers/translator";
import type { PostActionsBase } from "./PostActionsBase";

/** The member's own marks on a post: followed, and kept. They show at once. */
export const withMarks = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #postFollowButton": () => this.host.follow(!looselyEqual(this.post.get("subscribed"), 1)),
        "tap #postBookmarkButton": this.toggleBookmark,
        "tap .memberLink": this.openMember,
      };
    }

    /** Resolves with whether the service has accepted this. */
    follow(isFollowed: boolean): Promise<boolean> {
      // The post is held, since a later call of show must change this post's model even when
      // another post is open.
      const { post } = this;
      const show = (isOn: boolean) => {
        post.set({ subscribed: isOn ? "1" : "0" });
        if (this.post !== post) return;
        // The title names what the next tap does: a followed post offers to unsubscribe.
        const title = t(isOn ? "unsubscribe_from_post" : "post_subscribe_hover");
        this.$("#postFollowButton, #pFIcon").toggleClass("selected", isOn);
        this.$("#postFollowButton").attr({ title, "aria-label": title });
      };
      const save = (isOn: boolean) => post.saveFollow(isOn);
      return saveChoice({ name: `follow ${post.id}`, saved: !isFollowed, value: isFollowed, save, show });
    }

    private toggleBookmark(): void {
      const { post } = this;
      const show = (isOn: boolean) => {
        post.set({ bookmarked: isOn ? "1" : "0" });
        if (this.post !== post) return;
        this.$("#pBIcon").toggleClass("selected", isOn);
        this.$("#postBookmarkButton").attr("aria-pressed", String(isOn));
      };
      // The model holds the strings "1" or "0" once show has run, hence the loose comparison with
      // the number 1.
      const isKept = looselyEqual(post.get("bookmarked"), 1);
      const save = (isOn: boolean) => post.saveBookmark(isOn);
      saveChoice({ name: `keep ${post.id}`, saved: isKept, value: !isKept, save, show });
    }

    private openMember({ currentTarget }: JQuery.TriggeredEvent): void {
      ZELTO.appRouter.navigate(`/members/${currentTarget.dataset.id}/profiles`, { trigger: true });
    }
  };
