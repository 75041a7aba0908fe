/*
 * Turns taps on the answer buttons of a post into stored answers. A tap is first checked for an
 * overlay over its group, then sent, and only a reply lets the handler change the post's
 * attributes, the buttons and the row in the list. The page can move to another post while a
 * request runs, so both handlers hold on to the post they began with and redraw the buttons only
 * if it is still the current one. The list row is redrawn in either case, because it belongs to
 * the post and not to the page.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { readFirst } from "app/_helpers/readFirst";
import { t } from "app/_helpers/translator";
import { confirmMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import { calendarInputQuickDownload } from "app/_templates/post-view/fields/calendarInputQuickDownload";
import { tickCaption } from "app/controllers/FieldView/question";
import { answerOf, fieldValue } from "app/controllers/postListItemView/RowDetails";
import jQuery from "jquery";
import type { PostActionsBase } from "../postActions/PostActionsBase";
import { isTooLateToWithdraw, storeChoice, storeTick } from "./answers";
import { showAnswerPicture, showUnlockedPosts, tellRoomCompleted } from "./completed";
import { sendAnswer, type Unlocked } from "./sendAnswer";

/**
 * The cast relies on each answer button lying inside an element with data-fieldid. Without one the
 * result is null, and reading its dataset throws.
 */
const groupOf = (button: HTMLElement) => button.closest<HTMLElement>("[data-fieldid]") as HTMLElement;

/** Answers to what a post asks, by a button that says "done" or by a choice. They show once the service has them. */
export const withAnswers = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .viewerInputCheckboxBtn": this.tick,
        "tap .viewerInputRadioBtn": this.choose,
        "tap .showPrereqInfo, .prereqOverlay": () => this.host.showPrereqList(),
      };
    }

    showPrereqList(): void {
      ZELTO.prereqListModal.loadList(fieldValue(this.post.attributes, "prereq_ids") ?? []);
    }

    /** For plug-ins that complete a post by themselves. */
    showUnlockedPosts(entries: (Unlocked | undefined)[]): void {
      showUnlockedPosts(entries);
    }

    /** The keyboard also reaches buttons under an overlay. Then the tap explains the overlay instead. */
    private isCovered(group: HTMLElement): boolean {
      // The overlays can be present but hidden, so visibility is tested and not mere existence.
      const isShown = (cover: string) => jQuery(group).find(cover).is(":visible");
      if (isShown(".prereqOverlay")) this.host.showPrereqList();
      else if (isShown(".requireOverlay")) this.host.showRequirement();
      else return false;
      return true;
    }

    /**
     * The answer is 1, "pending" or 0. A button without the class "completed" in a group with
     * data-requiredapproval="1" sends "pending"; without required approval it sends 1. A button
     * that has the class sends 0, which withdraws the answer.
     */
    private async tick({ currentTarget: button }: JQuery.TriggeredEvent): Promise<void> {
      const { post } = this;
      const { loop_id, form_id, form_type_name } = post.attributes;
      const group = groupOf(button);
      const needsApproval = Number(group.dataset.requiredapproval) ? 1 : 0;
      const done = needsApproval ? "pending" : 1;
      const answer = button.classList.contains("completed") ? 0 : done;
      ZELTO.hooks.trigger("viewerInput", "checkboxClicked");
      if (this.isCovered(group)) return;
      // Only a withdrawal is checked, and before anything is sent, so that an approval given in
      // the meantime is not undone by a press on an outdated page.
      if (!answer && (await this.isApproved(post, button))) return;
      const reply = await sendAnswer(post, group, { value: answer, loop_id, form_id }, () => this.readAnew(post));
      if (!reply) return;

      const fields = ZELTO.forms.get(form_id ?? 0)?.get("fields") ?? [];
      // The id in the dataset is text, hence the loose comparison. If no field matches, the answer
      // is stored under "viewer_input".
      const field = fields.find(({ field_id }) => looselyEqual(field_id, group.dataset.fieldid));
      storeTick(post.attributes, field?.name ?? "viewer_input", answer, needsApproval);
      const caption = tickCaption(fieldOptions(field ?? {}), { viewer_input: answer, require_approval: needsApproval });
      if (this.post === post) this.showTick(answer !== 0, caption);
      ZELTO.postListView.redrawRow(post);

      const { training, newly_available_posts = [] } = reply;
      if (training) ZELTO.loops.get(loop_id ?? 0)?.set(training);
      // Policies and withdrawals stop here: they announce neither unlocked posts nor a completed
      // room.
      if (form_type_name === "policy" || !answer) return;
      showUnlockedPosts(newly_available_posts);
      // With 5 of 5 done the room counts as completed. Without training figures the total is 0, so
      // the equality alone never sets off the message.
      const { total_training = 0, total_training_complete } = training ?? {};
      if (total_training > 0 && total_training === total_training_complete) tellRoomCompleted(post);
    }

    /** An answer that awaits approval is withdrawn by a press. Where it was approved meanwhile, the page shows that instead. */
    private async isApproved(post: Post, button: HTMLElement): Promise<boolean> {
      const isWaiting = () => answerOf(post.attributes).viewer_input === "pending";
      if (!isWaiting()) return false;
      // The listener is attached before the reading starts, so its end cannot be missed. "error"
      // settles the promise too, or a failed reading would leave the tap waiting.
      const reading = new Promise((complete) => post.once("sync error", complete));
      this.readAnew(post);
      await readFirst(reading, button);
      // True stops the withdrawal, which also happens if the page has moved to another post during
      // the wait.
      return !isWaiting() || this.post !== post;
    }

    private readAnew(post: Post): void {
      // refresh() takes no post, so it is called only while the page still shows the one that is
      // meant.
      if (this.post !== post) return;
      this.host.refresh();
      post.once("sync", () => ZELTO.postListView.redrawRow(post));
    }

    private showTick(isDone: boolean, caption: string): void {
      const text = caption || (isDone ? "Complete" : "Mark as Complete");
      // The class is more than looks: the next tap reads it to tell completing from withdrawing.
      this.$(".viewerInputCheckboxBtn").toggleClass("completed", isDone).text(text);
    }

    private async choose({ currentTarget: button }: JQuery.TriggeredEvent): Promise<void> {
      const { post } = this;
      const { value: choice } = button.dataset;
      const group = groupOf(button);
      if (this.isCovered(group)) return;
      if (isTooLateToWithdraw(post.attributes, choice)) {
        confirmMsg(t("lockout"), t("event_lockout_warning"), t("okay"));
        return;
      }
      ZELTO.hooks.trigger("viewerInput", "eventAttendanceClicked");
      if (!(await sendAnswer(post, group, { value: choice }, () => this.readAnew(post)))) return;
      // Stored before showChoice() runs, because that method reads the seat counts from the post's
      // attributes.
      storeChoice(post.attributes, choice);
      if (this.post === post) this.showChoice(choice);
      ZELTO.postListView.redrawRow(post);
      // Others may have moved the event since this page was drawn.
      this.readAnew(post);
      ZELTO.eventCalendarView.refetchEvents();
      showAnswerPicture(choice);
      if (choice === "Not Attending") ZELTO.hooks.trigger("viewerInput", "notAttending");
    }

    private showChoice(choice: string): void {
      const group = this.$(".viewerRadioInputWrapper");
      for (const button of group.find(".viewerInputRadioBtn")) {
        const isChosen = button.dataset.value === choice;
        jQuery(button).toggleClass("selected", isChosen).attr("aria-pressed", String(isChosen));
      }
      const { max_responses, total_attending } = answerOf(this.post.attributes);
      // With 20 seats and 18 attending, 2 are announced. A missing limit gives NaN, which is not
      // above 0, so the text is emptied as it is for a full event.
      const smart_count = Number(max_responses) - Number(total_attending);
      this.$(".eventResponseSeats").text(smart_count > 0 ? t("event_response_seats", { smart_count }) : "");

      this.host.showTaskProgress();

      const links = this.$(".addToCalendarContainer");
      // Any answer but "Attending" takes the calendar links away. Links that are already there are
      // kept, so choosing "Attending" again adds no second set.
      if (choice !== "Attending") links.remove();
      else if (links.length === 0) {
        group.after(String(calendarInputQuickDownload({ post_id: Number(this.post.id) })));
        ZELTO.hooks.trigger("viewerInput", "eventAddToCal");
      }
    }
  };
