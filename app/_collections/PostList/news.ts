import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import type { ListAnswer } from "app/types/lists";

type Fields = Record<string, unknown>;

interface Listed {
  /** The ids of the first page as it was sent. */
  firstPage: unknown[];
  /** What the list holds: "i" with the id of a post, "n" with the id of a notification. */
  keys: Set<string>;
  isComplete: boolean;
}

/** Whether a first page has rows that the others lack. Those below the last common one may be on the next page. */
function exceeds(page: string[], others: Set<string>, isComplete: boolean): boolean {
  const isMore = page.map((key) => !others.has(key));
  if (!isComplete && isMore.includes(false)) isMore.length = isMore.lastIndexOf(false);
  return isMore.includes(true);
}

/** Whether others have commented on a known post. What members write themselves, they have read. */
const hasNewComments = ({ post_id, read, comment_count }: Fields) =>
  !Number(read) && Number(comment_count) > Number(ZELTO.posts.get(Number(post_id))?.get("comment_count"));

/** What has come into a list, and what has left it, when its first page is asked for once more. */
export function compare({ posts, notifications }: ListAnswer, { firstPage, keys, isComplete }: Listed) {
  const [kind, id] = notifications ? ["n", "notification_id"] : ["i", "post_id"];
  // Records without an id are never listed.
  const records = recordsIn<Fields>(notifications ?? posts).filter((record) => record[id]);
  const present = records.map((record) => `${kind}${record[id]}`);
  const shown = firstPage.map((each) => `${kind}${each}`);
  return {
    hasCome: exceeds(present, keys, isComplete) || records.some(hasNewComments),
    hasGone: exceeds(shown, new Set(present), isComplete),
  };
}
