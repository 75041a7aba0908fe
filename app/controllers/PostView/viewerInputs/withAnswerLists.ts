/*
 * Lists who gave a certain answer, and lets administrators remind those members or have the
 * answers mailed. A tap on an answer opens a box, which `listInPages` fills by calling `load` with
 * growing offsets. The first page also brings the counts, from which the box's head and the
 * button's label are drawn. The head may hold a reminder button, whose id decides which of the
 * reminder handlers answers it.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { mailCsv } from "app/_helpers/mailCsv";
import { closePopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { confirmMsg } from "app/_helpers/y/feedback";
import jQuery from "jquery";
import { once } from "underscore";
import { listInPages } from "../people/listInPages";
import { openPeopleBox, personRow } from "../people/peopleBox";
import type { PostActionsBase } from "../postActions/PostActionsBase";
import { type Answerer, countOf, isListed, pageSize } from "./answerCount";

interface Reply {
  /**
   * A reply without it is taken as an empty page.
   */
  users_info?: Answerer[];
  /** How many members gave each answer, by its name. "no_response_count" is for those who gave none. */
  attendee_counts?: Record<string, number>;
}

const marksOf = ({ checked_in, status }: Answerer) => html`
  ${Number(checked_in) === 1 && html`<i class="fa fa-check" role="img" aria-label="${t("checked_in")}"></i>`}
  ${status === "disabled" && html`<i class="fa fa-ban" role="img" title="Disabled" aria-label="Disabled"></i>`}`;

/**
 * A display name of blanks only is trimmed to empty text, so `||` moves on to the username, as it
 * does when the name is missing.
 */
const rowOf = (member: Answerer) =>
  personRow(member.user_id, member.display_user_name?.trim() || member.username, marksOf(member));

/** What administrators see under the question: who has answered what. */
export const withAnswerLists = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .viewerInputAdminBtn": this.listAnswers,
        "tap .event-admin-csv-link, .task-admin-csv-link": this.mailAnswers,
        "tap #nRNotify": () =>
          this.remind(`/renotify_no_response/1/notifications/${this.post.id}.json`, new URLSearchParams()),
        "tap #renotify": ({ currentTarget }: JQuery.TriggeredEvent) =>
          this.remind(
            `/renotify/${this.post.id}/notifications/1.json`,
            new URLSearchParams({ input_value: currentTarget.dataset.type, assigned_to: "true" }),
          ),
      };
    }

    private listAnswers({ currentTarget: button }: JQuery.TriggeredEvent): void {
      const { value, name } = button.dataset;
      const { id, attributes: post } = this.post;
      const list = post.form_type_name === "task" ? "admin_assigned_list" : "admin_get_list";
      const box = openPeopleBox(button, "whoViewed", name);
      if (!box) return;

      // `load` runs for each page, but the hook should hear of an opened box once. It is told
      // after the first request has ended, even if that failed.
      const tellOpened = once(() => ZELTO.hooks.trigger("adminPanel", "opened"));
      const load = async (offset: number, signal: AbortSignal) => {
        // Asked for only at offset 0, since the head is drawn once. A later page sends its offset
        // instead, such as `offset=30`.
        const first = { get_list_counts: "1", for_display_name: name };
        const query = new URLSearchParams({
          value_looking_for: value,
          ...(offset ? { offset: String(offset) } : first),
        });
        const path = `/${list}/${post.loop_id}/viewer_input/${id}.json?${query}`;
        const { users_info = [], attendee_counts } = await requestOrThrow<Reply>(path, { signal }).finally(tellOpened);
        // With no names on the first page the head is left as the box was opened, so no reminder
        // is offered to nobody.
        if (offset === 0 && users_info.length > 0) showHead(users_info, attendee_counts);
        // Judged by the members that arrived, not by those that get a row: 30 with one left out
        // still means more. If the last page is exactly full, one further request returns nothing
        // and ends the list.
        return { items: users_info, hasMore: users_info.length >= pageSize };
      };

      const showHead = (members: Answerer[], counts: Reply["attendee_counts"]) => {
        const isSilent = value === "no_response";
        // Counts are found by the answer's displayed name, except for silence, which has a key of
        // its own. A missing count becomes 0, and `countOf` then counts the names if they are
        // fewer than a page.
        const count = countOf(counts?.[isSilent ? "no_response_count" : name], members, value);
        const isOpenTask = post.form_type_name === "task" && ["Not Started", "In Progress"].includes(value);
        // Either the id of the reminder button or false, which leaves the button out. Those who
        // are silent can be reminded unless the post is archived, others only about a task that is
        // not started or in progress.
        const notifier = isSilent ? post.status !== "archived" && "nRNotify" : isOpenTask && "renotify";
        const notify = html`<button type="button" id="${notifier}" data-type="${value}" class="notifyAll">${t("notify_all")}</button>`;
        const title = html`<span id="whoViewedHeader">${t("event_who_responded", { response: name, smart_count: count })}</span>`;
        jQuery(box.head).html(String(html`${title}${notifier && notify}`));
        // With a count of 0 the button keeps its present label.
        if (count > 0)
          jQuery(button).html(String(html`${count} ${name} <i class="fa fa-angle-down" aria-hidden="true"></i>`));
      };

      // A member who is left out gives an empty row but remains among the items, so `load` still
      // reports pages as the service sent them.
      const row = (member: Answerer) => (isListed(member, value) ? rowOf(member) : "");
      listInPages(box.names, { load, keyOf: ({ user_id }) => user_id, row, whenEmpty: t("event_no_one") }, box.signal);
    }

    private async remind(path: string, body: URLSearchParams): Promise<void> {
      // Closed before the request, so the list is gone while it runs. The outcome is told in a
      // message of its own.
      closePopup();
      try {
        await requestOrThrow(path, { method: "POST", body });
        confirmMsg(t("success"), t("no_response_success_msg"), "Close");
      } catch (failure) {
        tellFailure(failure);
      }
    }

    private mailAnswers(): void {
      const { loop_id, post_id } = this.post.attributes;
      mailCsv(`/csv/${loop_id}/viewer_input/${post_id}.json`);
    }
  };
