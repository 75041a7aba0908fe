import { type ApolloClient, gql, makeVar, type TypedDocumentNode } from "@apollo/client";
import { useQuery, useReactiveVar } from "@apollo/client/react";
import type { ChatMessage } from "app/types/chat";
import { useCallback, useMemo, useState } from "react";
import { joinPages, type MessagePage, type OlderPage } from "./olderPages";

/** The fields of a message that every document asks for. */
export const MESSAGE = `
  id
  content
  timestamp
  uuid
  atoms { id type url name width height fileSize fileExtension }
  user { id displayName avatarSrc }
`;

interface PageVariables {
  /** Always a number: the cache takes the same id as a text for another room. */
  roomId: number;
  pageSize: number;
  /** Left out for the newest page. */
  cursor?: Omit<MessagePage["cursor"], "hasMore">;
}

const GET_CHAT_MESSAGES: TypedDocumentNode<{ getChatMessages: MessagePage }, PageVariables> = gql`
  query GetChatMessages($roomId: Int!, $pageSize: Int, $cursor: CursorInput) {
    getChatMessages(roomId: $roomId, pageSize: $pageSize, cursor: $cursor) {
      messages { ${MESSAGE} }
      cursor {
        page
        lastId
        hasMore
      }
    }
  }
`;

export type FetchPolicy = "cache-first" | "network-only";

const MESSAGE_PAGE_SIZE = 50;
/** The service numbers the pages. This one follows the newest. */
const secondPage = 2;
const noMessages: ChatMessage[] = [];

interface Sending {
  roomId: number;
  message: ChatMessage;
}

/**
 * Messages on their way to the service. They stay out of the cache: an optimistic change there would hide what others
 * write until the answer is there.
 */
export const sendingMessages = makeVar<readonly Sending[]>([]);

interface NewMessage {
  client: ApolloClient;
  roomId: number;
  newMessage: ChatMessage;
}

const isSame = (a: ChatMessage, b: ChatMessage) => a.id === b.id || a.uuid === b.uuid;

/** Puts a message at the end of its room's list, once. A room that was never loaded has no list. */
export function addNewMessage({ client, roomId, newMessage }: NewMessage): void {
  const variables = { roomId, pageSize: MESSAGE_PAGE_SIZE };
  client.cache.updateQuery({ query: GET_CHAT_MESSAGES, variables }, (data) => {
    const list = data?.getChatMessages;
    if (!list || list.messages.some((message) => isSame(message, newMessage))) return undefined;
    return { getChatMessages: { ...list, messages: [...list.messages, newMessage] } };
  });
}

/** The `uuid`s of the newest messages; undefined until another hook has loaded them. */
export function useArrivedMarks({ roomId }: { roomId: number }): ReadonlySet<string> | undefined {
  const variables = { roomId, pageSize: MESSAGE_PAGE_SIZE };
  const { data } = useQuery(GET_CHAT_MESSAGES, { variables, fetchPolicy: "cache-only" });
  const messages = data?.getChatMessages?.messages;
  return useMemo(() => messages && new Set(messages.map(({ uuid }) => uuid)), [messages]);
}

/**
 * Asks for the newest page as it is now. The same question may be on its way already, and its answer may be older than
 * what is looked for.
 */
async function askForNewest({ client, roomId }: Omit<NewMessage, "newMessage">): Promise<MessagePage | undefined> {
  const { data } = await client.query({
    query: GET_CHAT_MESSAGES,
    variables: { roomId, pageSize: MESSAGE_PAGE_SIZE },
    fetchPolicy: "no-cache",
    context: { queryDeduplication: false },
  });
  return data?.getChatMessages;
}

/** Whether the service has a message whose answer was lost. If so, the message joins the list. */
export async function hasArrived({ client, newMessage, ...room }: NewMessage): Promise<boolean> {
  const newest = await askForNewest({ client, ...room });
  const arrived = newest?.messages.find(({ uuid }) => uuid === newMessage.uuid);
  if (arrived) addNewMessage({ client, ...room, newMessage: arrived });
  return arrived !== undefined;
}

interface Missed {
  /** The list as it was when the newest page was asked for. */
  known: ChatMessage[];
  newest: MessagePage;
  /** The present list: more may have been written meanwhile. */
  now: MessagePage;
}

/**
 * Puts the newest page into the list, in the service's order: what others wrote while the page was not connected comes
 * before the member's own newer messages. If the two do not meet, the list begins anew.
 */
export function withMissed({ known, newest, now }: Missed): MessagePage {
  const isIn = (list: ChatMessage[], message: ChatMessage) => list.some((other) => isSame(message, other));
  const [oldest] = newest.messages;
  const start = oldest ? known.findIndex((message) => isSame(message, oldest)) : -1;
  const later = now.messages.filter((message) => !isIn(known, message) && !isIn(newest.messages, message));
  const messages = [...known.slice(0, Math.max(start, 0)), ...newest.messages, ...later];
  return { ...now, messages, cursor: start < 0 ? newest.cursor : now.cursor };
}

/** Loads what was written while the page was not connected. */
export async function addMissedMessages({ client, roomId }: Omit<NewMessage, "newMessage">): Promise<void> {
  const question = { query: GET_CHAT_MESSAGES, variables: { roomId, pageSize: MESSAGE_PAGE_SIZE } };
  const known = client.readQuery(question)?.getChatMessages.messages;
  if (!known) return;
  const newest = await askForNewest({ client, roomId });
  if (!newest) return;
  client.cache.updateQuery(
    question,
    (list) => list && { getChatMessages: withMissed({ known, newest, now: list.getChatMessages }) },
  );
}

/**
 * Older pages, as they were asked for. They never change, so they stay out of the cache: it would watch every field of
 * them, which takes ten times their memory and makes each page slower than the one before.
 */
function useOlderPages({ client, ...variables }: PageVariables & { client: ApolloClient }) {
  const [pages, setPages] = useState<readonly OlderPage[]>([]);
  const [isLoading, setIsLoading] = useState(false);
  /** A page that cannot be had changes nothing: the next press asks for it again. */
  const load = async ({ page, lastId }: MessagePage["cursor"]) => {
    setIsLoading(true);
    const question = { query: GET_CHAT_MESSAGES, variables: { ...variables, cursor: { page, lastId } } };
    const answer = await client.query({ ...question, fetchPolicy: "no-cache" }).catch(() => undefined);
    const older = answer?.data?.getChatMessages;
    if (older) setPages((known) => [...known, { ...older, before: lastId }]);
    setIsLoading(false);
  };
  const forget = useCallback(() => setPages([]), []);
  return { pages, isLoading, load, forget };
}

/** A room's messages, oldest first: the newest page, and the older ones that were asked for. */
export function useChatMessages({ roomId }: { roomId: number }, { fetchPolicy }: { fetchPolicy?: FetchPolicy } = {}) {
  const variables = { roomId, pageSize: MESSAGE_PAGE_SIZE };
  const { client, data, loading, error, refetch } = useQuery(GET_CHAT_MESSAGES, {
    variables,
    fetchPolicy,
    notifyOnNetworkStatusChange: true,
  });
  const { forget, ...older } = useOlderPages({ client, ...variables });
  const newest = data?.getChatMessages;
  const list = useMemo(() => newest && joinPages(newest, older.pages), [newest, older.pages]);
  const stored = list?.messages ?? noMessages;
  const sending = useReactiveVar(sendingMessages);
  const messages = useMemo(() => {
    const own = sending.filter((one) => one.roomId === roomId && !stored.some(({ uuid }) => uuid === one.message.uuid));
    return own.length > 0 ? [...stored, ...own.map(({ message }) => message)] : stored;
  }, [stored, sending, roomId]);

  const beginAnew = useCallback(() => {
    forget();
    return refetch();
  }, [forget, refetch]);
  return {
    data: messages,
    loading,
    loadingFetchMore: older.isLoading,
    error,
    fetchMore: async () => {
      if (list) await older.load(list.cursor);
    },
    /** Only the newest page is there. */
    initialLoad: list?.cursor.page === secondPage,
    hasMore: !loading && !error && list?.cursor.hasMore === true,
    refetch: beginAnew,
  };
}
