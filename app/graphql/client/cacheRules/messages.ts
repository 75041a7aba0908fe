import type { TypePolicies } from "@apollo/client";

export const messages: TypePolicies = {
  // Messages are kept inside their list, which is faster: nothing refers to a single one.
  ChatMessage: { keyFields: false },
  // This is the newest page of a room. Loaded anew, it replaces the former one.
  Query: { fields: { getChatMessages: { merge: false } } },
};
