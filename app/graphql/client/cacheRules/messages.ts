import type { TypePolicies } from "@apollo/client";

export const messages: TypePolicies = {
  // Nothing refers to a single message, and inside their list they are written faster.
  ChatMessage: { keyFields: false },
  // The newest page of a room. Loaded anew, it takes the place of the former one.
  Query: { fields: { getChatMessages: { merge: false } } },
};
