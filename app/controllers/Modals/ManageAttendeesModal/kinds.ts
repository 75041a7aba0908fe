/** An answer by which the list can be filtered. */
export interface Filter {
  id: string;
  /** The key of the filter's phrase. */
  text: string;
  /** The service's names for the answer: in the request, in the list, and among the counts. */
  value: string;
  label: string;
  count: string;
  /** The name of the count on narrow screens, if it differs. */
  narrowCount?: string;
}

export interface Kind {
  title: string;
  listPath: string;
  changePath: string;
  filters: Filter[];
  /** The answers that can be set, with the keys of their phrases. */
  choices: [value: string, text: string][];
  /** The choice that is shown for any other answer. */
  otherwise: string;
  hasCheckIn?: boolean;
}

const filter = (
  id: string,
  text: string,
  value: string,
  label: string,
  count = label,
  narrowCount?: string,
): Filter => ({
  id,
  text,
  value,
  label,
  count,
  narrowCount,
});

const event: Kind = {
  title: "manage_attendees",
  listPath: "admin_get_list",
  changePath: "manage_attendees_update_status",
  filters: [
    filter("mAAll", "all", "all", "all", "all_count"),
    filter("mACheckedIn", "checked_in", "checked_in", "checked_in", "checked_in_count"),
    filter("mAAttending", "attending", "attending", "attending", "attending_count", "attending"),
    filter("mANotAttending", "not_attending", "not attending", "not_attending", "not_attending_count", "not_attending"),
    filter("mANoResponse", "event_no_response", "no_response", "no_response", "no_response_count"),
  ],
  choices: [
    ["Attending", "attending"],
    ["Not Attending", "not_attending"],
    ["No Response", "event_no_response"],
  ],
  otherwise: "No Response",
  hasCheckIn: true,
};

const training: Kind = {
  title: "manage_trainees",
  listPath: "admin_get_list",
  changePath: "manage_trainees_update_status",
  filters: [
    filter("mAAll", "all", "all", "all", "all_count"),
    filter("mACheckedIn", "completed", "1", "completed"),
    filter("mAAttending", "pending_approval_waiting", "pending", "pending"),
    filter("mANoResponse", "incomplete", "0", "incomplete"),
  ],
  choices: [
    ["pending", "pending_approval_waiting"],
    ["1", "complete"],
    ["0", "incomplete"],
  ],
  otherwise: "0",
};

const task: Kind = {
  title: "manage_assignees",
  listPath: "admin_assigned_list",
  changePath: "manage_assignees_update_status",
  filters: [
    filter("mAAll", "all", "all", "all"),
    filter("mACheckedIn", "not_started", "Not Started", "Not Started"),
    filter("mAAttending", "in_progress", "In Progress", "In Progress"),
    filter("mANotAttending", "completed", "Completed", "Completed"),
  ],
  choices: [
    ["Not Started", "not_started"],
    ["In Progress", "in_progress"],
    ["Completed", "completed"],
  ],
  otherwise: "Completed",
};

export const kinds = { event, training, task };

/** The counts that include disabled members, who can no longer answer. */
const withDisabled = ["all_count", "not_attending_count", "no_response_count", "pending", "incomplete"];

export const leavesOutDisabled = (count: string): boolean => withDisabled.includes(count);

/** The choice that shows an answer. The service sends numbers as numbers or as text. */
export const chosenOf = ({ choices, otherwise }: Kind, response: unknown): string =>
  choices.some(([value]) => value === String(response)) ? String(response) : otherwise;
