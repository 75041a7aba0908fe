import type { Virtualizer } from "@tanstack/react-virtual";
import type { Conversation } from "app/graphql/hooks/chat";
import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";

/** Pixels from the top at which the next older page is asked for. */
const nearTop = 50;
/** Milliseconds between the news that a phone's keyboard opens and the moment when it covers the list. */
const keyboardRises = 100;

interface Options {
  list: RefObject<HTMLElement | null>;
  /** The rows keep what is in view where it is while older messages come above it. */
  rows: Virtualizer<HTMLDivElement, Element>;
  conversation: Conversation;
  /** Returns false when nobody sees the messages. */
  markRead: () => boolean;
}

/**
 * Older messages may join the group that was the first one. The rows keep the start of that group in its place, but the
 * reader was looking at the messages after the older ones: this scrolls back to them.
 */
function useJoinedGroup({ list, rows, groups }: Pick<Options, "list" | "rows"> & { groups: Conversation["data"] }) {
  const oldest = useRef<string>(undefined);
  useLayoutEffect(() => {
    const { current: former } = oldest;
    oldest.current = groups[0]?.messages[0].uuid;
    if (!former || !list.current || former === oldest.current) return;
    const index = groups.findIndex(({ messages }) => messages.some(({ uuid }) => uuid === former));
    const joined = groups[index]?.messages.findIndex(({ uuid }) => uuid === former) ?? 0;
    const row = list.current.querySelector<HTMLElement>(`[data-index="${index}"]`);
    const messages = row?.querySelectorAll<HTMLElement>(".chat-message");
    if (!row || !messages?.[joined] || joined === 0) return;
    const place = list.current.scrollTop + messages[joined].offsetTop - (messages[0]?.offsetTop ?? 0);
    rows.resizeItem(index, row.offsetHeight);
    rows.scrollToOffset(place);
  }, [list, rows, groups]);
}

/**
 * Whether something outside of the list has just changed. While a script changes the composer's text the composer is
 * smaller for a moment: the list is then taller, and the browser moves it. That looks like a reader who scrolls up.
 */
function useChangesElsewhere(list: RefObject<HTMLElement | null>) {
  const changesElsewhere = useRef(false);
  useEffect(() => {
    const changes = new MutationObserver((records) => {
      if (records.every(({ target }) => list.current?.contains(target))) return;
      changesElsewhere.current = true;
      // The browser reports its own scrolling before it runs this.
      requestAnimationFrame(() => {
        changesElsewhere.current = false;
      });
    });
    changes.observe(document.body, { subtree: true, childList: true, characterData: true });
    return () => changes.disconnect();
  }, [list]);
  return changesElsewhere;
}

/**
 * Keeps the reader's place in a conversation. A new message brings the end into view, and readers at the end stay
 * there, whatever changes the list's height. Returns the list's handlers.
 */
export function useListPosition({ list, rows, conversation, markRead }: Options) {
  const { data: groups, initialLoad, hasNewMessage, hasMore, loadingFetchMore, fetchMore } = conversation;
  const lastTop = useRef<number>(undefined);
  const isAtEnd = useRef(true);
  const hasUnread = useRef(false);
  const changesElsewhere = useChangesElsewhere(list);

  useJoinedGroup({ list, rows, groups });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each drawing of another list counts once
  useLayoutEffect(() => {
    if (initialLoad || hasNewMessage) rows.scrollToEnd();
    if (initialLoad) hasUnread.current = !markRead();
    else if (hasNewMessage) hasUnread.current = true;
  }, [groups, initialLoad, hasNewMessage]);

  useEffect(() => {
    const sizes = new ResizeObserver(() => {
      if (isAtEnd.current) rows.scrollToEnd();
    });
    if (list.current) sizes.observe(list.current);
    let timer: number;
    const afterKeyboard = () => {
      timer = window.setTimeout(() => rows.scrollToEnd(), keyboardRises);
    };
    window.addEventListener("native.keyboardshow", afterKeyboard);
    return () => {
      sizes.disconnect();
      clearTimeout(timer);
      window.removeEventListener("native.keyboardshow", afterKeyboard);
    };
  }, [list, rows]);

  const followScroll = () => {
    const { current: element } = list;
    if (!element) return;
    const { scrollTop, scrollHeight, clientHeight } = element;
    // The first scroll event comes from showing the end.
    const goesUp = lastTop.current !== undefined && scrollTop < lastTop.current;
    lastTop.current = scrollTop;
    // A composer that grows takes the end out of view as well, but only readers who scroll up have left it.
    if (scrollHeight - scrollTop - clientHeight < 1) isAtEnd.current = true;
    else if (goesUp && !changesElsewhere.current) isAtEnd.current = false;
    else if (goesUp && isAtEnd.current) rows.scrollToEnd();
    if (goesUp && scrollTop < nearTop && hasMore && !loadingFetchMore) fetchMore();
  };
  const read = () => {
    if (!hasUnread.current || !isAtEnd.current) return;
    hasUnread.current = !markRead();
  };
  return { onScroll: followScroll, onMouseMove: read, onFocus: read };
}
