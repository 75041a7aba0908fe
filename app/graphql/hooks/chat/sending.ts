import { CombinedGraphQLErrors, gql, ServerError, type TypedDocumentNode } from "@apollo/client";
import { useApolloClient, useMutation } from "@apollo/client/react";
import { randomId } from "app/_helpers/randomId";
import { request } from "app/_helpers/request";
import type { ChatMessage, ChatUser } from "app/types/chat";
import { delay } from "es-toolkit";
import { useUser } from "../user/query";
import { addNewMessage, hasArrived, MESSAGE, sendingMessages } from "./messages";
import { forgetText, keepText, unsentTexts } from "./unsent";

const SEND_CHAT_MESSAGE: TypedDocumentNode<
  { sendChatMessage: ChatMessage },
  { input: { roomId: number; uuid: string; content: string } }
> = gql`
  mutation SendChatMessage($input: SendChatMessageInput!) {
    sendChatMessage(input: $input) { ${MESSAGE} }
  }
`;

const MARK_ALL_CHAT_MESSAGES_READ: TypedDocumentNode<{ markAllChatMessagesRead: boolean }, { roomId: number }> = gql`
  mutation MarkAllChatMessagesRead($roomId: Int!) {
    markAllChatMessagesRead(roomId: $roomId)
  }
`;

/** Milliseconds until the service is asked again whether it has a message. */
const askAgainAfter = 3000;
/** Browsers finish requests of this size for a page that is closed. */
const keptAlive = 15_000;

/** The member's record in the store, for as long as the chat has none of its own. */
function authorOfStore(): ChatUser {
  const { user_id, display_user_name, user_avatar_src } = ZELTO.store.getState().userSettings;
  return { id: Number(user_id), displayName: display_user_name ?? "", avatarSrc: user_avatar_src ?? "" };
}

/** The message as it is shown until the service has it. */
const constructOptimisticResponse = (uuid: string, content: string, user: ChatUser): ChatMessage => ({
  id: 0,
  uuid,
  content,
  timestamp: Math.floor(Date.now() / 1000),
  atoms: [],
  user,
});

export function useSendChatMessage({ roomId }: { roomId: number }) {
  const client = useApolloClient();
  const { data: me } = useUser();
  const [send, { loading, error, data }] = useMutation(SEND_CHAT_MESSAGE);

  /** After a broken answer the message may be there all the same: only the service can say that it is not. */
  const isThere = async (newMessage: ChatMessage): Promise<boolean> => {
    try {
      return await hasArrived({ client, roomId, newMessage });
    } catch (failure) {
      if (CombinedGraphQLErrors.is(failure)) return false;
      if (ServerError.is(failure) && failure.statusCode === 401) {
        // If the session has ended, this request leads to the sign-in view, and the message is kept.
        await request("/member_settings.json").catch(() => {});
        return false;
      }
      await delay(askAgainAfter);
      return isThere(newMessage);
    }
  };

  /** Rejects when the service does not take the message, which then moves from the list back to the composer. */
  const sendChatMessage = async (content: string): Promise<void> => {
    const uuid = randomId();
    const message = constructOptimisticResponse(uuid, content, me ?? authorOfStore());
    const text = { roomId, uuid, content };
    sendingMessages([...sendingMessages(), { roomId, message }]);
    keepText(text);
    try {
      const context = { fetchOptions: { keepalive: content.length < keptAlive } };
      const answer = await send({ variables: { input: text }, context });
      if (answer.data) addNewMessage({ client, roomId, newMessage: answer.data.sendChatMessage });
      forgetText(text);
    } catch (failure) {
      if (!(await isThere(message))) {
        unsentTexts([...unsentTexts(), text]);
        throw failure;
      }
      forgetText(text);
    } finally {
      sendingMessages(sendingMessages().filter((one) => one.message !== message));
    }
  };
  return { sendChatMessage, loading, error, data };
}

export function useMarkAllChatMessagesRead({ roomId }: { roomId: number }) {
  const [mark] = useMutation(MARK_ALL_CHAT_MESSAGES_READ);
  return { markAllChatMessagesRead: () => mark({ variables: { roomId } }) };
}
