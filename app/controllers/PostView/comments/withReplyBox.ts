import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { leaveFocus } from "app/_helpers/leaveFocus";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { readFirst } from "app/_helpers/readFirst";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { onLeaving } from "app/_helpers/visit";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { type Caret, richTextEditorOf } from "app/adapters/richTextEditor";
import type { Comment as CommentRecord } from "app/types/posts";
import jQuery from "jquery";
import type { PostViewBase } from "../PostViewBase";
import { readAgain } from "../readAgain";
import type { CommentDraft } from "./CommentDraft";
import { draftsSoFar } from "./lateDrafts";

interface WithAtoms extends PostViewBase {
  showAtoms(draft: CommentDraft): void;
}

/**
 * The box in which comments are written. The text belongs to the draft and never to the box, because each drawing of
 * the page has a new box.
 */
export const withReplyBox = <Base extends Mixable<WithAtoms>>(base: Base) =>
  class extends base {
    /** The id of the published comment that is being edited, or 0. */
    editingComment = 0;

    private draft?: CommentDraft;
    /** Whether the box is right below the post, and not below the comments. */
    private isBoxUp = false;
    private hadFocus = false;
    private typedAt: { body?: string | undefined; caret?: Caret | undefined } = {};
    /** A comment that was published while the box had the focus. It gets the focus at the next drawing. */
    private justPublished = 0;

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "input #replyInlineBox": this.markDirty,
        "change #replyInlineBox": this.markDirty,
        "tap #replyToPostButton": this.moveReplyBoxUp,
        "tap #commentHeader": this.moveReplyBoxUp,
        "tap .replyToCommentButton": this.moveReplyBox,
        "tap .commentEditButton": this.editReply,
        "tap #cancelEditButton": this.cancelEdit,
        "tap #deleteCommentDraft": this.deleteDraftConfirm,
        "tap #commentDeleteNo": this.deleteDraftNo,
        "tap #commentDeleteYes": this.deleteDraftYes,
        "tap #commentSave": this.publishComment,
      };
    }

    /** The comment that is being written or edited. */
    get replyData() {
      return { commentModel: this.draft?.comment };
    }

    private get area(): HTMLTextAreaElement | undefined {
      return this.$("#replyTextAreaNew").get(0) as HTMLTextAreaElement | undefined;
    }

    // Drawing the page

    protected override setup(): void {
      super.setup();
      draftsSoFar()?.returnToDraftsOf(this.model.get("post_id") ?? 0);
    }

    protected override beforeDrawing(): void {
      super.beforeDrawing();
      this.markDirty();
      this.hadFocus = this.$("#replyInlineBox").get(0)?.contains(document.activeElement) ?? false;
      this.typedAt = { body: this.draft?.body, caret: this.area && richTextEditorOf(this.area)?.caret() };
      this.takeEditorOff();
    }

    protected override afterDrawing(): void {
      super.afterDrawing();
      if (!this.area) return;
      const edited = this.findComment(this.editingComment);
      if (!edited) this.editingComment = 0;
      if (edited) this.startEdit(edited);
      else this.writeNew();
      ZELTO.vexEditor.startEditors(ZELTO.vexEditor.commentTarget);
      if (this.justPublished && this.fetched) this.focusComment(this.justPublished);
      // Members who were typing find the caret where it was.
      else if (this.hadFocus) this.focusEditor(this.draft?.body === this.typedAt.body ? this.typedAt.caret : undefined);
    }

    private focusComment(id: number): void {
      this.justPublished = 0;
      this.$(`#comment${id}`).attr("tabindex", -1).get(0)?.focus({ preventScroll: true });
    }

    protected override leavePost(): void {
      super.leavePost();
      if (!this.draft) return;
      this.markDirty();
      this.takeEditorOff();
      // The old page may stay for a moment, and what is typed there would be lost.
      this.$("#replyInlineBox").remove();
      draftsSoFar()?.leaveDraftsOf(this.draft.comment.get("post_id") ?? 0);
      this.draft = undefined;
      this.editingComment = 0;
      this.isBoxUp = false;
    }

    private takeEditorOff(): void {
      if (this.area) richTextEditorOf(this.area)?.remove();
    }

    // The text and the place of the box

    private get text(): string {
      const { area } = this;
      return (area && richTextEditorOf(area)?.source()) ?? area?.value ?? "";
    }

    /** Called when the author has changed the text. */
    markDirty(): void {
      if (!this.area) return;
      const isForAll = this.$("#notifyAllCommentCheck").prop("checked");
      this.draft?.write({ body: this.text, loop_mention: isForAll ? 1 : 0 });
    }

    private fill(body: string): void {
      const { area } = this;
      const editor = area && richTextEditorOf(area);
      if (editor) editor.setHtml(body);
      else if (area) area.value = body;
    }

    /** A dialog can show the same post over its page. Then both boxes show one draft, and follow its text. */
    private followText(draft: CommentDraft): void {
      this.stopListening(undefined, "change:body");
      this.listenTo(draft.comment, "change:body", () => {
        if (this.draft === draft && this.text !== draft.body) this.fill(draft.body);
      });
    }

    /** Puts a draft into the box, and the box to where the draft belongs. */
    private write(draft: CommentDraft): void {
      // Filling the editor counts as a change, which must not reach the former draft.
      this.draft = undefined;
      if (this.text !== draft.body) this.fill(draft.body);
      this.draft = draft;
      this.followText(draft);
      const isEdit = this.editingComment !== 0;
      this.$("#notifyAllCommentCheck").prop("checked", looselyEqual(draft.comment.get("loop_mention") ?? 0, 1));
      this.$("#notifyAllComment").toggle(!isEdit);
      this.$("#cancelEditButton").toggle(isEdit);
      this.$("#replyDraftMsg").toggle(draft.isRestored && !isEdit);
      this.deleteDraftNo();
      if (!isEdit) this.placeBox(draft.parent, draft.isRestored);
      this.showAtoms(draft);
    }

    /** Closes the editor's source view and empties it. The text is safe in the draft. */
    private resetEditor(): void {
      this.draft = undefined;
      ZELTO.hooks.trigger("postView", "commentReset");
      if (this.editingComment) ZELTO.hooks.trigger("postView", "editComment");
    }

    /** Returns the box to the member's new comment. */
    private startNew(): void {
      this.$(`#comment${this.editingComment}`).show();
      this.editingComment = 0;
      this.resetEditor();
      this.writeNew();
    }

    private writeNew(): void {
      const drafts = draftsSoFar();
      const draft = drafts?.newCommentOn(this.model, this.fetched);
      if (draft) this.write(draft);
      void drafts?.back?.then(() => draft === this.draft && this.writeNew());
    }

    private placeBox(parent: number, isUp = false): void {
      this.isBoxUp ||= isUp;
      const controls = this.$(`#comment${parent} .commentControls`);
      const isAnswer = parent !== 0 && controls.length > 0;
      const box = this.$("#replyInlineBox");
      if (isAnswer) controls.after(box);
      else if (this.isBoxUp) this.$("#postControls").after(box);
      else this.$("#replyToPostBox").append(box);
      this.$("#replyToPostButton").toggle(isAnswer);
    }

    private focusEditor(caret?: Caret): void {
      const { area } = this;
      const editor = area && richTextEditorOf(area);
      if (editor) editor.focus(caret);
      else if (area) jQuery(area).selectRange(area.value.length, area.value.length);
    }

    moveReplyBox({ currentTarget }: JQuery.TriggeredEvent, tap?: HammerInput): void {
      leaveFocus(tap);
      this.answer(Number(currentTarget.dataset.id));
    }

    moveReplyBoxUp(_?: unknown, tap?: HammerInput): void {
      leaveFocus(tap);
      this.answer(0);
    }

    private answer(parent: number): void {
      this.cancelEdit();
      this.draft?.write({ parent_comment_id: parent });
      this.placeBox(parent, parent === 0);
      this.openBox();
    }

    /** The box may be below the window's edge. */
    private openBox(): void {
      this.focusEditor();
      this.$("#replyInlineBox").get(0)?.scrollIntoView({ block: "nearest" });
    }

    // Editing a published comment

    private findComment(id: number): CommentRecord | undefined {
      const isEditable = ({ comment_id, status }: CommentRecord) =>
        looselyEqual(comment_id, id) && status === "visible";
      return this.model.get("comments")?.find(isEditable);
    }

    /** An administrator may have changed the comment since the page was drawn. */
    async editReply({ currentTarget }: JQuery.TriggeredEvent, tap?: HammerInput): Promise<void> {
      leaveFocus(tap);
      // Until the post is complete its comments may be those of the last visit.
      if (!this.fetched) return;
      const { model, draft } = this;
      let isFresh = false;
      const reading = readAgain(model).then(() => {
        isFresh = true;
      });
      await readFirst(reading, currentTarget);
      const comment = this.findComment(Number(currentTarget.dataset.id));
      // The member may have gone to another post, or to another comment.
      if (!comment || this.model !== model || this.draft !== draft) return;
      if (isFresh) draftsSoFar()?.renewEditOf(comment.comment_id);
      this.cancelEdit();
      this.startEdit(comment);
      this.openBox();
    }

    private startEdit(comment: CommentRecord): void {
      this.editingComment = comment.comment_id;
      this.$(`#comment${comment.comment_id}`).hide().after(this.$("#replyInlineBox"));
      this.resetEditor();
      const draft = draftsSoFar()?.editOf(comment);
      if (draft) this.write(draft);
    }

    /** The changes are kept for the next time. */
    cancelEdit(): void {
      if (this.editingComment) this.startNew();
    }

    // A draft that was restored

    deleteDraftConfirm(): void {
      this.$("#deleteCommentDraft").hide();
      this.$("#deleteCommentDraftConfirm").show();
    }

    deleteDraftNo(): void {
      this.$("#deleteCommentDraft").show();
      this.$("#deleteCommentDraftConfirm").hide();
    }

    async deleteDraftYes(): Promise<void> {
      const { draft } = this;
      if (!draft) return;
      const buttons = this.$("#deleteCommentDraftConfirm button").prop("disabled", true);
      try {
        await draft.remove();
        this.freeBox(draft);
      } catch (failure) {
        tellFailure(failure);
      }
      buttons.prop("disabled", false);
    }

    /** Frees the box for the next comment, once a draft has been published or deleted. */
    private freeBox(draft: CommentDraft): void {
      draftsSoFar()?.endDraft(draft);
      if (draft !== this.draft) return;
      this.isBoxUp = false;
      this.startNew();
    }

    // Publishing

    async publishComment(): Promise<void> {
      ZELTO.hooks.trigger("beforePublish", "comment");
      this.markDirty();
      const { draft } = this;
      if (!draft || !this.fetched) return;
      if (draft.isBlank) {
        errorMsg(t("error_blank_comment"));
        return;
      }
      ZELTO.hooks.trigger("publish", "comment");
      const button = this.$("#commentSave").tempText(t("saving"));
      modalMsg(t("saving"));
      const settle = onLeaving(() => modalMsg());
      this.awaitsOwnComment = true;
      try {
        await draft.publish();
        this.afterPublishComment(draft);
      } catch (failure) {
        this.awaitsOwnComment = false;
        // Others may have commented while this one was on its way.
        if (draft === this.draft) this.hearOfComments();
        draftsSoFar()?.tellSaveFailure(failure);
      }
      settle();
      modalMsg();
      button.tempText();
    }

    private afterPublishComment(draft: CommentDraft): void {
      const { id = 0 } = draft;
      const isNew = this.editingComment === 0;
      const isHere = draft === this.draft;
      const hasFocus = this.$("#replyInlineBox").get(0)?.contains(document.activeElement);
      this.freeBox(draft);
      // This lets lists load the number of comments, so the service must already have the new one.
      ZELTO.hooks.trigger("change", "comment");
      // By now the member may read another post.
      if (!isHere) return;
      if (isNew) this.model.set("comment_count", Number(this.model.get("comment_count")) + 1);
      ZELTO.postListView.redrawRow(this.model);
      this.scrollToCommmentNext = id;
      if (hasFocus) this.justPublished = id;
      this.refresh();
    }
  };
