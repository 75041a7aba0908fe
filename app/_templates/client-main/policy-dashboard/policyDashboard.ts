/*
 * Draws the policy dashboard: tiles with the counts, the overall progress and the list of members
 * with its filters. It turns the figures of a PolicyOverview into phrases and hands them to parts
 * that come from the training pages. The policies of a single member aren't drawn with the page:
 * each row has an empty holder for details, and policyDetails builds such a list on its own.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { PolicyOverview, PolicyProgress } from "app/types/policies";
import {
  checkedList,
  countTile,
  filterRow,
  infoLabel,
  memberRow,
  noResults,
  overallProgress,
  reportLink,
} from "../training-overall/trainingParts";

const policyTopHeaderSection = ({ policy_count, member_count }: PolicyOverview) => html`
  <section class="training-header">
    ${countTile("fa-file-text-o", policy_count, t("policy_smart_count", { smart_count: policy_count }))}
    ${countTile("fa-user", member_count, t("smart_members_no_count", { smart_count: member_count }))}
  </section>`;

const policyProgressSection = ({ member_count, total_count_completed, total_percent_progress }: PolicyOverview) =>
  overallProgress(
    total_percent_progress,
    t("complete_total_policy_desc", {
      total: member_count,
      complete: total_count_completed,
      percent: total_percent_progress,
    }),
  );

function policyRow(member: PolicyProgress): Markup {
  // The defaults replace undefined only; a null would reach the label as it is. A member without
  // figures is shown with 0 accepted and 0 percent.
  const { user_id, accepted = 0, total, percentage_complete = 0 } = member;
  // The button and the holder carry the same user_id, which leads from a click to the element for
  // the details of that row.
  return memberRow(member, {
    id: `progress-training-user-${user_id}`,
    percent: percentage_complete,
    label: t("complete_policies_desc", { complete: accepted, total, percent: percentage_complete }),
    button: html`<button type="button" class="training-more policy-detail-display-btn" data-user-id="${user_id}">${t("details")}</button>`,
    holder: html`<div id="policyDetailsHolder${user_id}" class="policy-details-display"></div>`,
  });
}

/** The members and their filters: only this part is drawn anew by a search. */
export const policyLearners = ({ completeness_filter, query, member_count, policy_progress }: PolicyOverview) => html`
  <div class="s-content">
    ${filterRow({ name: "policy", chosen: completeness_filter, query })}
    <div class="s-info">
      ${infoLabel("fa-graduation-cap", t("smart_members", { smart_count: policy_progress.length }))}
      ${reportLink("policy-csv-link", t("csv"))}
    </div>
    <ul class="s-listing">${!member_count && noResults()}${policy_progress.map(policyRow)}</ul>
  </div>`;

export const policyDashboard = (overview: PolicyOverview) => html`
  <div class="training-container training-room">
    ${policyTopHeaderSection(overview)}
    ${policyProgressSection(overview)}
    <section id="policy-courses-section" class="training-room-learners s--shadow s--rounded">${policyLearners(overview)}</section>
  </div>`;

/**
 * The type of accepted is left open, so it is turned into a number first: 1, "1" and true count as
 * done, while 0, null and undefined don't.
 */
export const policyDetails = (policies: { title: string; accepted: unknown }[]) =>
  checkedList(policies.map(({ title, accepted }) => ({ title, isDone: Number(accepted) === 1 })));
