import type { Conversation } from "app/graphql/hooks/chat";
import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";

/** Pixels from the top at which the next older page is asked for. */
const nearTop = 50;
/** A phone's keyboard covers the list a moment after it says so. */
const keyboardRises = 100;

interface Options {
  list: RefObject<HTMLElement | null>;
  /** What scrolls in the list. */
  column: RefObject<HTMLElement | null>;
  conversation: Conversation;
  markRead: () => void;
}

/**
 * Where the reader stands in a conversation. What is in view stays there while older messages come above it; a new one
 * brings the end into view, and who is at the end stays there, whatever changes its height. Gives the list's handlers.
 */
export function useListPosition({ list, column, conversation, markRead }: Options) {
  const { data: groups, initialLoad, hasNewMessage, hasMore, loadingFetchMore, fetchMore } = conversation;
  const drawn = useRef({ oldest: groups[0]?.messages[0].uuid, height: 0 });
  const lastTop = useRef<number>(undefined);
  const isAtEnd = useRef(true);
  const hasUnread = useRef(false);

  const scrollToBottom = () => {
    const { current: element } = list;
    if (element) element.scrollTop = element.scrollHeight;
    isAtEnd.current = true;
  };
  const showEnd = useRef(scrollToBottom);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each drawing of another list counts once
  useLayoutEffect(() => {
    const { current: element } = list;
    if (!element) return;
    const oldest = groups[0]?.messages[0].uuid;
    if (oldest !== drawn.current.oldest) element.scrollTop += element.scrollHeight - drawn.current.height;
    drawn.current = { oldest, height: element.scrollHeight };
    if (initialLoad || hasNewMessage) scrollToBottom();
    if (initialLoad) markRead();
    else if (hasNewMessage) hasUnread.current = true;
  }, [groups, initialLoad, hasNewMessage]);

  useEffect(() => {
    const sizes = new ResizeObserver(() => {
      if (isAtEnd.current) showEnd.current();
      drawn.current.height = list.current?.scrollHeight ?? 0;
    });
    for (const { current: element } of [list, column]) if (element) sizes.observe(element);
    let timer: number;
    const afterKeyboard = () => {
      timer = window.setTimeout(showEnd.current, keyboardRises);
    };
    window.addEventListener("native.keyboardshow", afterKeyboard);
    return () => {
      sizes.disconnect();
      clearTimeout(timer);
      window.removeEventListener("native.keyboardshow", afterKeyboard);
    };
  }, [list, column]);

  const followScroll = () => {
    const { current: element } = list;
    if (!element) return;
    const { scrollTop, scrollHeight, clientHeight } = element;
    isAtEnd.current = scrollHeight - scrollTop - clientHeight < 1;
    // The first one comes from showing the end.
    const goesUp = lastTop.current !== undefined && scrollTop < lastTop.current;
    lastTop.current = scrollTop;
    if (goesUp && scrollTop < nearTop && hasMore && !loadingFetchMore) fetchMore();
  };
  const read = () => {
    if (!hasUnread.current || !isAtEnd.current) return;
    hasUnread.current = false;
    markRead();
  };
  return { onScroll: followScroll, onMouseMove: read, onFocus: read };
}
