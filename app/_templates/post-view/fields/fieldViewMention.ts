import { html, type Markup } from "app/_helpers/html";
import type { MentionEntry } from "app/types/posts";
import { type FieldShown, fieldFrame } from "./fieldFrame";

/** Longer lists are folded behind a button. */
const shownAtOnce = 4;

export interface Mentioned {
  entry: MentionEntry;
  /** Whether the entry is the reader, or one of the reader's groups. */
  isMine: boolean;
}

const person = ({ entry, isMine }: Mentioned) =>
  // A draft also names whoever was only typed.
  "text" in entry
    ? html`<span class="taskAssignedTo">${entry.text}</span>`
    : "user_id" in entry
      ? html`<button type="button" class="memberLink taskAssignedTo ${isMine && "preText"}" data-id="${entry.user_id}">@${entry.alias}</button>`
      : html`<span class="groupLink taskAssignedTo ${isMine && "preText"}" data-id="${entry.group_id}"><i class="fa fa-users" aria-hidden="true"></i> ${entry.group_name}</span>`;

/** The button that unfolds and folds a long list. */
export const assigneesToggle = (count: number, isOpen: boolean): Markup => html`
  <i class="fa fa-angle-${isOpen ? "up" : "down"}" aria-hidden="true"></i>
  <span class="taskAssignedToggleLabel">${isOpen ? "Hide" : "Show"} ${count} Assignees</span>`;

function list(mentioned: Mentioned[]): Markup {
  const people = html`${mentioned.map((each) => html`${person(each)} `)}`;
  const count = mentioned.length;
  if (count === 0) return html`<div class="fieldViewValueEmtpy">-</div>`;
  if (count <= shownAtOnce) return people;
  return html`<button type="button" class="taskAssignedToGroupedToggle collapsed" data-count="${count}" aria-expanded="false">${assigneesToggle(count, false)}</button>
    <div class="taskAssignedToSlidingContainer" style="display: none">${people}</div>`;
}

export const fieldViewMention = (field: FieldShown, mentioned: Mentioned[]): Markup =>
  fieldFrame(field, list(mentioned));
