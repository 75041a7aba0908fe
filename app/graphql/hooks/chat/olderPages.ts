import type { ChatMessage } from "app/types/chat";

export interface MessagePage {
  messages: ChatMessage[];
  /** Where the next older page begins. */
  cursor: { page: number; lastId: string; hasMore: boolean };
}

export interface OlderPage extends MessagePage {
  /** The oldest message that was there when the page was asked for. */
  before: string;
}

/**
 * The newest page with the older ones in front of it. Pages that do not join on are left out: they came twice, or the
 * newest page was loaded anew meanwhile.
 */
export function joinPages(newest: MessagePage, older: readonly OlderPage[]): MessagePage {
  if (older.length === 0) return newest;
  const joined: MessagePage[] = [newest];
  let { cursor } = newest;
  for (const page of older) {
    if (page.before !== cursor.lastId) continue;
    joined.unshift(page);
    ({ cursor } = page);
  }
  return { messages: joined.flatMap(({ messages }) => messages), cursor };
}
