import type { TypePolicies } from "@apollo/client";

export const messages: TypePolicies = {
  // Messages on their way all have the id 0. What joins them, their answer and their echo is the sender's own mark.
  ChatMessage: { keyFields: ({ uuid }) => (uuid ? ["uuid"] : ["id"]) },
};
