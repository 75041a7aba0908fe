import { requestOrThrow } from "app/_helpers/request";
import type { SelectBox } from "app/adapters/selectBox";
import type { Person } from "app/types/people";

const numberOf = (id: string) => /^(?:users-)?(\d+)$/.exec(id)?.[1];

/** Shows members by their full names. With a post the service sends only their aliases, which stay if it fails. */
export async function showFullNames(box: SelectBox): Promise<void> {
  const ids = new Map(box.chosen().map(({ id }) => [numberOf(id), id]));
  ids.delete(undefined);
  if (ids.size === 0) return;
  const path = `/info/1/members.json?user_ids=${[...ids.keys()]}`;
  const { users = [] } = await requestOrThrow<{ users?: Person[] }>(path).catch(() => ({ users: [] }));
  for (const { user_id, display_user_name } of users) {
    const id = ids.get(String(user_id));
    if (id && display_user_name?.trim()) box.rename(id, display_user_name.trim());
  }
}
