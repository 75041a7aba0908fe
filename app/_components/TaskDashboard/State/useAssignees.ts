import { requestOrThrow } from "app/_helpers/request";
import type { Person } from "app/types/people";
import type { MentionEntry } from "app/types/posts";
import type { AssigneeRef } from "app/types/tasks";
import { useEffect, useState } from "react";

export interface ShownAssignee {
  reference: AssigneeRef;
  name: string;
  /** The member's record, if the service has sent one. */
  person?: Person;
}

function toShown(entry: MentionEntry, people: Person[]): ShownAssignee {
  if ("group_id" in entry) return { reference: `groups-${entry.group_id}`, name: entry.group_name };
  const person = people.find(({ user_id }) => Number(user_id) === Number(entry.user_id));
  const name = `${person?.first_name ?? ""} ${person?.last_name ?? ""}`.trim();
  return { reference: `users-${entry.user_id}`, name: name || entry.alias, person };
}

/**
 * The assignees of a task as a list shows them: members, then groups. Undefined until the members' names are there.
 * Members without a name from the service are shown by their aliases.
 */
export function useAssignees(assignedTo: MentionEntry[]): ShownAssignee[] | undefined {
  const [people, setPeople] = useState<Person[]>();
  const ids = assignedTo.flatMap((entry) => ("user_id" in entry ? [entry.user_id] : [])).join(",");
  useEffect(() => {
    const asking = new AbortController();
    const { signal } = asking;
    requestOrThrow<{ users?: Person[] }>(`/info/1/members.json?user_ids=${ids}`, { signal })
      .then(({ users = [] }) => users)
      .catch(() => [])
      .then((users) => signal.aborted || setPeople(users));
    return () => asking.abort();
  }, [ids]);
  const isGroup = (entry: MentionEntry) => Number("group_id" in entry);
  return (
    people && assignedTo.toSorted((one, other) => isGroup(one) - isGroup(other)).map((entry) => toShown(entry, people))
  );
}
