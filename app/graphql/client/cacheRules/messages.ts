import type { FieldMergeFunction, TypePolicies } from "@apollo/client";

interface Page {
  messages: unknown[];
  cursor: { lastId: string };
}

/**
 * An older page goes in front of what is there. One that no longer joins on, because it came twice or the list was loaded
 * anew meanwhile, is left out.
 */
const joinPages: FieldMergeFunction<Page> = (list, page, { args }) => {
  const cursor: Page["cursor"] | undefined = args?.cursor;
  if (!cursor || !list) return page;
  if (list.cursor.lastId !== cursor.lastId) return list;
  return { ...page, messages: [...page.messages, ...list.messages] };
};

export const messages: TypePolicies = {
  // Nothing refers to a single message, and inside their list they are written faster.
  ChatMessage: { keyFields: false },
  Query: { fields: { getChatMessages: { keyArgs: ["roomId", "pageSize"], merge: joinPages } } },
};
