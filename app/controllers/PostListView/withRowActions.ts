import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { errorMsg } from "app/_helpers/y/feedback";
import { addressOfRow } from "app/controllers/postListItemView";
import jQuery from "jquery";
import type { PostListViewBase } from "./PostListViewBase";

type Id = number | string;
type Tap = JQuery.TriggeredEvent & { $funcParent?: JQuery };

/** Rows of posts, rooms and the like. Other rows of the list have no id, and lead elsewhere. */
const recordRow = ".postListItem[data-id]";

/** The next row in a direction, across day markers and the ends of pages. */
function neighbour(row: Element, isForward: boolean): HTMLElement | undefined {
  const rows = [...jQuery(`#postList ${recordRow}`)];
  return rows[rows.indexOf(row as HTMLElement) + (isForward ? 1 : -1)];
}

/** Opening rows, the mark on the open one, keys and gestures. */
export const withRowActions = <Base extends Mixable<PostListViewBase>>(base: Base) =>
  class extends base {
    /** The row of the open post. */
    selectedPost: 0 | { obj: JQuery; pid: Id } = 0;
    /** The id of the open post, whose row is marked whenever it is drawn. */
    openPostId: Id = 0;

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .postListItem": this.openPost,
        "tap .postListAddNotify": this.openLoop,
        "tap .hashAddBox": this.subscribeToHash,
        "tap #postListLoading": this.collapseMenu,
        [`swipe ${recordRow}`]: this.markPostRead,
      };
    }

    /** Marks the row of the open post. With 0 no post is open, and no row is marked. */
    showSelectedPost(postId: Id): void {
      this.openPostId = postId;
      if (this.selectedPost) this.selectedPost.obj.removeClass("postListSelected");
      this.selectedPost = 0;
      if (!postId) return;
      const row = jQuery(`#p${postId}`, this.el);
      if (row.length) {
        this.selectedPost = { obj: row, pid: postId };
        if (ZELTO.appRouter.currentLoop !== "notifications") row.addClass("postListSelected postListRead");
      }
      ZELTO.posts.get(postId)?.set("read", 1);
    }

    override pageDrawn(page: HTMLElement): void {
      super.pageDrawn(page);
      const isHere = page.id === `p${this.openPostId}` || page.querySelector(`#p${this.openPostId}`);
      if (this.openPostId && isHere) this.showSelectedPost(this.openPostId);
    }

    openPost(event: Tap): void {
      if (this.runRowAction(event)) return;
      const row = jQuery(event.currentTarget as HTMLElement);
      const address = addressOfRow(row[0] as HTMLElement);
      // Rows of the inbox have the id of a notification, not of a post.
      if (ZELTO.appRouter.currentLoop !== "notifications") this.showSelectedPost(row.attr("data-id") ?? 0);
      setTimeout(() => ZELTO.appRouter.navigate(address, { trigger: true }), 1);
    }

    /** Calls the method that the markup names for the tapped element or one around it. False: there is none. */
    runRowAction(event: Tap): boolean {
      let target = jQuery(event.target as HTMLElement);
      if (target.hasClass("fa-pencil")) target = target.parent();
      if (!target.attr("data-func")) {
        target = target.closest(".funcParent");
        event.$funcParent = target;
      }
      const { view = "", func = "" } = target[0]?.dataset ?? {};
      const controller = (ZELTO as unknown as Record<string, Record<string, unknown> | undefined>)[view];
      const action = controller?.[func];
      if (typeof action !== "function") return false;
      action.call(controller, event);
      return true;
    }

    openLoop(event: Tap): void {
      event.stopPropagation();
      const { href = "", id = 0 } = (event.currentTarget as HTMLElement).dataset;
      this.showSelectedPost(id);
      ZELTO.appRouter.navigate(href.replace("/posts", ""), { trigger: true });
    }

    override updownKeys(event: Tap): void {
      const isForward = event.key === "ArrowDown";
      if (!isForward && event.key !== "ArrowUp") return;
      // In fields the arrow keys move between letters and choices.
      if ((event.target as Element).matches("input, select, textarea")) return;
      event.preventDefault();
      this.nav(isForward);
    }

    /** Opens the row after the open post, or the one before it. */
    nav(isForward: boolean): void {
      const { openPostId } = this;
      const current = openPostId ? document.getElementById(`p${openPostId}`) : null;
      if (openPostId && !current) return;
      const target = current ? neighbour(current, isForward) : this.$(recordRow)[0];
      if (!target) return;
      this.bringIntoView(target, isForward);
      target.querySelector("a")?.focus({ preventScroll: true });
      jQuery(target).trigger("tap");
    }

    bringIntoView(row: HTMLElement, isForward: boolean): void {
      const [list] = this.$list;
      if (!list) return;
      const { top } = row.getBoundingClientRect();
      if (isForward && top + 90 <= innerHeight) return;
      const scrollTop = list.scrollTop + top - list.getBoundingClientRect().top;
      tween(list, 0.3, { scrollTop }, { ease: "inOutQuad" });
    }

    markPostRead(event: Tap): void {
      const row = event.currentTarget as HTMLElement;
      ZELTO.posts.get(row.dataset.id ?? 0)?.markRead();
      row.classList.add("postListRead");
    }

    collapseMenu(): void {
      jQuery("#headerNavToggle").trigger("tap");
    }

    showHashtagsSuggestions(tags: string[]): void {
      const template = this.getTemplate("hashSearch", "");
      this.postList.before(tags.map((hash) => template({ hash })).join(""));
    }

    subscribeToHash(event: Tap): void {
      const box = jQuery(event.currentTarget as HTMLElement);
      const hashtag = box.attr("data-hash") ?? "";
      box.slideUp();
      ZELTO.subscribed.toHashtag(hashtag, 1).then(() => errorMsg(t("subscribed_new", { hashtag })), tellFailure);
    }
  };
