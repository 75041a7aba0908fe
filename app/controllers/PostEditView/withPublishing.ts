import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { history } from "app/_helpers/DataLayerOverride";
import { leaveFocus } from "app/_helpers/leaveFocus";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { confirmMsg, errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { reload } from "app/_helpers/y/session";
import { delay } from "es-toolkit";
import jQuery from "jquery";
import type { PostEditViewBase } from "./PostEditViewBase";

/** Milliseconds between two checks whether all files have arrived. */
const pause = 200;

/** How many pixels below the tray's upper edge the first missing field is after scrolling to it. */
const belowTabs = 150;

/** What somebody writes into: the field itself, or what it contains. */
function controlsOf(field: JQuery): JQuery {
  const controls = "input, select, textarea, [contenteditable=true]";
  return field.filter(controls).add(field.find(controls));
}

/** Checks the post, waits for its files, and publishes it. */
export const withPublishing = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap #postSave": this.publishPost };
    }

    /** Publishes the post. A second tap meanwhile has no effect. Stops when the tray gets another post. */
    override async publishPost(_?: unknown, tap?: HammerInput): Promise<void> {
      // A field that is missing gets the focus.
      leaveFocus(tap);
      if (this.publishing) return;
      if (ZELTO.tutorials.active) {
        ZELTO.tutorials.closeArea();
        ZELTO.hooks.trigger("tutorials:creatingPost");
      }
      const publishing = new AbortController();
      this.publishing = publishing;
      const isPublished = await this.publishWhenReady(publishing.signal);
      if (publishing.signal.aborted) return;
      this.stopPublishing();
      if (!isPublished) return;
      this.atomsDoneMoveAlong();
      ZELTO.hooks.trigger("postEdit", "publish", this.model.id);
    }

    private async publishWhenReady(signal: AbortSignal): Promise<boolean> {
      while (!signal.aborted && this.passesChecks()) {
        if (this.isReadyToPublish()) return this.publishNow(signal);
        modalMsg(t("uploading_attachments"));
        await delay(pause);
      }
      return false;
    }

    override stopPublishing(): void {
      if (!this.publishing) return;
      this.publishing.abort();
      this.publishing = undefined;
      this.unlockSaveTakeover();
    }

    override unlockSaveTakeover(): void {
      modalMsg();
      this.$("#postSave").text(t("publish"));
    }

    // Checks

    /** Marks all missing fields and tells the member once. Returns whether nothing is missing. */
    private passesChecks(): boolean {
      this.removeRequired();
      const missing = [...this.missingPlace(), ...this.missingTexts()];
      for (const element of missing) this.applyRequired(element);
      if (missing.length === 0) return true;
      errorMsg(t("error_enter_field"));
      this.scrollToMissing();
      return false;
    }

    private scrollToMissing(): void {
      const [page] = this.$(".scrollablePadB");
      const [first] = this.$(".requiredField:visible");
      if (!page || !first) return;
      const place = first.getBoundingClientRect().top - page.getBoundingClientRect().top;
      tween(page, 0.3, { scrollTop: page.scrollTop + place - belowTabs });
      controlsOf(jQuery(first)).filter(":visible").get(0)?.focus({ preventScroll: true });
    }

    private missingPlace(): string[] {
      if (this.isPM) return this.$("#postPMTo").val() ? [] : ["postPMTo"];
      if (this.isProfile()) return [];
      if (!this.curLoopId) return ["postEditToLoops"];
      return this.curFolderId ? [] : ["postEditToFolder"];
    }

    private missingTexts(): string[] {
      const hasTitle = this.isProfile() || String(this.$("#postEditTitle").val()).trim();
      const fields = this.fields.filter((editor) => editor.isNeeded && !editor.passRequired());
      return [...(hasTitle ? [] : ["postEditTitle"]), ...fields.map((editor) => String(editor.id))];
    }

    /** Marks a missing field. If a select box replaces the input, the box is marked. */
    applyRequired(id: string): void {
      const name = `#${id.replace("#", "")}`;
      const box = jQuery(`${name} + .ts-wrapper`);
      const field = box.length > 0 ? box : jQuery(name);
      controlsOf(field.addClass("requiredField")).attr("aria-invalid", "true");
    }

    removeRequired(): void {
      controlsOf(jQuery("#client .requiredField").removeClass("requiredField")).removeAttr("aria-invalid");
    }

    private isReadyToPublish(): boolean {
      const isReady = this.fields.map((editor) => editor.readyForPublish());
      return this.atomList?.isSettled() !== false && !isReady.includes(false);
    }

    // Publishing

    private async publishNow(signal: AbortSignal): Promise<boolean> {
      const { desk } = this;
      if (!desk) return false;
      errorMsg();
      modalMsg(t("saving"));
      this.$("#postSave").text(t("saving"));
      try {
        const isPublished =
          (await desk.publish({ words: this.collect(), isSure: this.isProfile() })) ||
          ((await this.mayReplace(signal)) && (await desk.publish({ words: this.collect(), isSure: true })));
        if (isPublished) this.setCoverOnPublish();
        return isPublished;
      } catch {
        // The member was already told.
        return false;
      }
    }

    /**
     * Asks before a text is replaced that was published elsewhere since the post was opened here. If the member does not
     * want that, their own text is saved as an edit.
     */
    private async mayReplace(signal: AbortSignal): Promise<boolean> {
      if (signal.aborted) return false;
      this.unlockSaveTakeover();
      const isWanted = await new Promise<boolean>((answer) => {
        const [yes, no] = [() => answer(true), () => answer(false)];
        confirmMsg("", t("published_meanwhile"), t("publish"), yes, t("cancel"), no);
      });
      if (signal.aborted) return false;
      this.editing = true;
      if (isWanted) modalMsg(t("saving"));
      else this.loadEditorExisting(this.curPostId);
      return isWanted;
    }

    /** Called when the service has the post. Leads the member to its page. */
    atomsDoneMoveAlong(): void {
      const { model: post, fromContactButton } = this;
      if (this.isProfile()) {
        // The member's name is shown in many places, so the whole page is loaded anew.
        reload();
        return;
      }
      this.dirty = false;
      this.fetch = false;
      this.closeEditor();
      if (fromContactButton) {
        ZELTO.postList.refreshList();
        return;
      }
      // After an edit the post's page is the present one. The way back leads past it.
      const isShown = new RegExp(`(^|/)posts/${post.id}(?!\\d)`).test(history.fragment);
      ZELTO.appRouter.navigate(`/posts/${post.id}`, { trigger: true, replace: isShown });
      const { currentLoop } = ZELTO.appRouter;
      const room = post.get("loop_id");
      if (!room || [0, room].some((shown) => looselyEqual(currentLoop, shown))) {
        ZELTO.postList.refreshList();
        // The bar above the list counts the room's posts.
        if (room) ZELTO.loops.get(room)?.fetch();
      } else {
        ZELTO.appRouter.moveToLoop(room);
      }
      ZELTO.postListView.showSelectedPost(post.id as number);
    }
  };
