/** The lists of events, tickets, tasks and targeted posts, and the filters that each offers. */
import { answerOf, attendeesOf, concerns, hasCompleted, isOfType } from "./answers.ts";
import { eventSpan } from "./eventSpan.ts";
import type { Organisation } from "./organisation.ts";
import type { MemberRecord, PostRecord } from "./records.ts";

export interface Question {
  organisation: Organisation;
  asking: MemberRecord;
  /**
   * In seconds, because isCounted subtracts multiples of 86,400 from it.
   */
  now: number;
  /** The query of the address. */
  parameters: Record<string, string>;
}

type Test = (post: PostRecord, question: Question) => boolean;

const day = 86_400;

/** Whether an event is not over yet. */
export const isUpcoming = ({ values }: PostRecord, now: number): boolean => eventSpan(values.event_datetime).end > now;

export const isClosed = (post: PostRecord): boolean => post.values.ticket_status === "Closed";

/**
 * A limit that is missing or 0 means unlimited seats. Otherwise the count must stay below it: with
 * a limit of 10, nine attendees leave a seat and ten leave none.
 */
const hasSeats = (post: PostRecord): boolean => {
  const limit = Number(post.values.viewer_input?.max_responses || 0);
  return limit === 0 || attendeesOf(post).length < limit;
};

const events: Record<string, Test> = {
  all: () => true,
  upcoming: (post, { now }) => isUpcoming(post, now),
  upcoming_attending: (post, { now, asking }) => isUpcoming(post, now) && answerOf(asking, post) === "Attending",
  // Compares the start, not the end as isUpcoming does, so an event that is under way still counts
  // as upcoming but no longer as open.
  upcoming_open: (post, { now }) => eventSpan(post.values.event_datetime).start > now && hasSeats(post),
};

const tickets: Record<string, Test> = {
  all: () => true,
  all_open: (post) => !isClosed(post),
  all_closed: isClosed,
  // Folders use these names for the same choices.
  Open: (post) => !isClosed(post),
  Closed: isClosed,
};

/**
 * Tests for the tickets behind each figure of the help desk's statistics. The last edit of a ticket counts as the time
 * when it was closed.
 */
const figures: Record<string, (post: PostRecord, value: string) => boolean> = {
  // Any value other than "closed_tickets" selects the tickets that are not closed.
  dashboard_header: (post, value) => isClosed(post) === (value === "closed_tickets"),
  // Matches the value as given or in its percent-encoded form, so "In Progress" also finds a
  // status stored as "In%20Progress".
  status: (post, value) =>
    post.values.ticket_status === value || encodeURIComponent(value) === post.values.ticket_status,
  folders: (post, value) => post.folder_id === Number(value),
  urgency: (post, value) => (post.values.urgency ?? "") === value,
  responders: ({ values: { assigned_to = [] } }, value) =>
    Number(value)
      ? assigned_to.some((each) => "user_id" in each && each.user_id === Number(value))
      : !assigned_to.length,
};

/**
 * With days_back "7" and now 1,000,000, since is 395,200 and older tickets drop out. Without
 * days_back, since is NaN and the comparison is false; the negated form then lets tickets of any
 * age through, where happened >= since would reject them all. An unknown filter counts nothing.
 */
function isCounted(post: PostRecord, { now, parameters }: Question): boolean {
  const { days_back, filter = "", value = "" } = parameters;
  const since = now - Number(days_back) * day;
  const happened = value === "closed_tickets" ? post.edited : post.created;
  return !(happened < since) && figures[filter]?.(post, value) === true;
}

/**
 * An assigned_to that matches no member falls back to the one asking. Completion is checked for
 * that same assignee, so another member's list hides what they have completed, not what the asker
 * has.
 */
const isTask: Test = (post, { organisation, asking, parameters }) => {
  const assignee = organisation.members.get(Number(parameters.assigned_to)) ?? asking;
  if (!isOfType(organisation, post, "task") || !concerns(assignee, post.values.assigned_to)) return false;
  return parameters.filter === "all_tasks_mine" || !hasCompleted(organisation, assignee, post);
};

export const typedLists: Record<string, Test> = {
  events: (post, question) =>
    (isOfType(question.organisation, post, "event") || isOfType(question.organisation, post, "event_vo")) &&
    (events[question.parameters.filter ?? ""]?.(post, question) ?? true),
  // A ticket search goes through the figures, where an unknown filter yields no tickets; a plain
  // list with an unknown or absent filter keeps them all.
  tickets: (post, question) =>
    isOfType(question.organisation, post, "help_desk") &&
    (question.parameters.type === "search_tickets"
      ? isCounted(post, question)
      : (tickets[question.parameters.filter ?? ""]?.(post, question) ?? true)),
  targeted: (post, { organisation, asking }) =>
    isOfType(organisation, post, "targeted") && concerns(asking, post.values.targeted),
  tasks: isTask,
};
