import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { looselyEqual } from "app/_helpers/looselyEqual";
import type { PostViewBase } from "../PostViewBase";

/** The member's own marks on a post: he follows it, or keeps it. They show at once. */
export const withMarks = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #postFollowButton": () => this.follow(!looselyEqual(this.model.get("subscribed"), 1)),
        "tap #postBookmarkButton": this.toggleBookmark,
        "tap .memberLink": this.openMember,
      };
    }

    follow(isFollowed: boolean): void {
      this.model.set({ subscribed: isFollowed ? "1" : "0" }).saveFollow();
      const title = ZELTO.___.t(isFollowed ? "unsubscribe_from_post" : "post_subscribe_hover");
      this.$("#postFollowButton, #pFIcon").toggleClass("selected", isFollowed);
      this.$("#postFollowButton").attr({ title, "aria-label": title });
    }

    private toggleBookmark(): void {
      const bookmarked = looselyEqual(this.model.get("bookmarked"), 1) ? "0" : "1";
      this.model.set({ bookmarked }).saveBookmark();
      this.$("#pBIcon").toggleClass("selected", bookmarked === "1");
      this.$("#postBookmarkButton").attr("aria-pressed", String(bookmarked === "1"));
    }

    private openMember({ currentTarget }: JQuery.TriggeredEvent): void {
      ZELTO.appRouter.navigate(`/members/${currentTarget.dataset.id}/profiles`, { trigger: true });
    }
  };
