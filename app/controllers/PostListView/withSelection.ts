import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import jQuery from "jquery";
import type { Kind, PostListViewBase } from "./PostListViewBase";

const postIdOf = (row: Element) => row.id.slice(1);

/** Choosing several rows, for screens that switch it on by `selectActive`. */
export const withSelection = <Base extends Mixable<PostListViewBase>>(base: Base) =>
  class extends base {
    selectActive: 0 | 1 = 0;
    /** The ids of the chosen posts, and "all" while everything is chosen, including rows that are not drawn yet. */
    selectedPosts: Record<string, 1> = {};
    /** The ids of posts that were taken out of the choice while everything is chosen. */
    selectAllExclusion: Record<string, 1> = {};

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .postListImg": this.tapSelectPost,
        "tap .selectedListItem": this.tapSelectPost,
        "tap #listSelectAllToggle": this.tapSelectAll,
      };
    }

    override newList(kind?: Kind): void {
      this.selectedPosts = {};
      super.newList(kind);
    }

    override pageDrawn(page: HTMLElement): void {
      super.pageDrawn(page);
      if (this.selectedPosts.all) this.selectPost(jQuery(page).find(".postListItem"), true);
    }

    tapSelectPost(event: JQuery.TriggeredEvent): void {
      if (!this.selectActive) return;
      event.stopPropagation();
      const row = jQuery(event.target as HTMLElement).closest(".postListItem");
      this.selectPost(row, row.find(".selectedListItem").length === 0);
    }

    selectPost(rows: JQuery, on: boolean): void {
      rows.find(".selectedListItem").remove();
      if (on) rows.find(".postListInner").append('<div class="selectedListItem">✓</div>');
      for (const id of [...rows].map(postIdOf)) {
        if (on) this.selectedPosts[id] = 1;
        else delete this.selectedPosts[id];
        if (!this.selectedPosts.all) continue;
        if (on) delete this.selectAllExclusion[id];
        else this.selectAllExclusion[id] = 1;
      }
    }

    tapSelectAll(): void {
      const on = !this.selectedPosts.all;
      this.$("#listSelectAllToggle").text(on ? "Unselect All" : "Select All");
      if (on) this.selectedPosts = { all: 1 };
      this.selectPost(this.$(".postListItem"), on);
      this.selectAllExclusion = {};
      if (!on) this.selectedPosts = {};
    }
  };
