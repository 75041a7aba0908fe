/** Requests use these names for other values than those of a form's fields. */
export const InvalidNames = new Set([
  ...["q", "debug", "offset", "limit", "is_zelto_client", "folder_id_i", "folder_id", "title", "only_ids", "type"],
  ...["adv_custom_sort", "adv_sort_relevance", "form_id_i", "form_id", "adv_members", "adv_search_all_loops"],
  ...["loop_id", "loop_id_i", "adv_loops", "adv_exclude_comments", "adv_start", "adv_end", "adv_has_image"],
  ...["adv_has_video", "adv_has_file", "adv_in_attach", "notify_author", "status", "tags", "mentions", "publish"],
  ...["edited_timestamp_ignore", "loop_mention", "x_hide_from_home", "email_message_id", "email_subject_hash"],
  ...["method", "v"],
]);

const stripCharacters = (name: string) => name.replace(/[^A-Za-z0-9_]/g, "");

/** A number too big to count on would never lead to another name. */
function countAfter(suffix: string): number {
  const next = Number(suffix) + 1;
  return Number.isSafeInteger(next) ? next : 1;
}

/** A name that no field has. Whatever follows the last "_" gives way to the number. */
export function generateName(name: string, taken: string[]): string {
  let candidate = stripCharacters(name);
  while (taken.includes(candidate)) {
    const end = candidate.lastIndexOf("_");
    const base = end < 0 ? candidate : candidate.slice(0, end);
    candidate = `${base}_${countAfter(candidate.slice(end + 1))}`;
  }
  return candidate;
}

/** Makes a typed name an allowed one, which another field may still have. */
export function checkNameSuggestion(name: string, taken: string[]): string {
  const stripped = stripCharacters(name);
  const isNumber = !Number.isNaN(Number(stripped));
  return isNumber || InvalidNames.has(stripped) ? generateName(`${stripped}_field`, taken) : stripped;
}
