import { usePrevious } from "app/_helpers/hooks";
import { useMemo } from "react";
import { groupMessages } from "./groupMessages";
import { type FetchPolicy, useChatMessages } from "./messages";

interface Options {
  roomId: number;
  fetchPolicy?: FetchPolicy;
}

export function useGroupedChatMessages({ roomId, fetchPolicy }: Options) {
  const { data: messages, ...state } = useChatMessages({ roomId }, { fetchPolicy });
  const data = useMemo(() => groupMessages(messages), [messages]);
  const newest = messages.at(-1)?.uuid;
  const newestBefore = usePrevious(newest);
  return {
    ...state,
    data,
    /** The last change added a message at the end. Older messages in front do not count. */
    hasNewMessage: newest !== undefined && newestBefore !== undefined && newest !== newestBefore,
  };
}

export type Conversation = ReturnType<typeof useGroupedChatMessages>;
