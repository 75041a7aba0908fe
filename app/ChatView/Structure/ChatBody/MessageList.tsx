import { css } from "@emotion/react";
import { defaultRangeExtractor, useVirtualizer } from "@tanstack/react-virtual";
import { NewLoader } from "app/_components/elements";
import { buttonLook, themed } from "app/_components/FormElements/looks";
import { useMobileDesktopMedia } from "app/_helpers/hooks";
import { useIsPrinting } from "app/_helpers/hooks/useIsPrinting";
import { t } from "app/_helpers/translator";
import { onPaper, onPhone } from "app/ChatView/layout";
import type { Conversation, GroupedChatMessage } from "app/graphql/hooks/chat";
import { OnlinePresenceContext } from "app/graphql/hooks/user/OnlinePresenceContext";
import styled from "app/theme/styled";
import { useCallback, useContext, useMemo, useRef, useState } from "react";
import GroupedMessage from "./GroupedMessage";
import { rowLook } from "./rowLook";
import { useListPosition } from "./useListPosition";

/** The list keeps its place by itself: browsers that do so too would move it twice. */
const Scroller = styled.div({
  display: "flex",
  height: "100%",
  boxSizing: "border-box",
  padding: "0 var(--space-5)",
  overflow: "hidden auto",
  overflowAnchor: "none",
  [onPhone]: { padding: "0 var(--space-3)" },
  [onPaper]: { height: "auto", padding: 0, overflow: "visible" },
});

/** A short conversation is just above the composer. */
const Groups = styled.div(
  css(rowLook, {
    position: "relative",
    flex: 1,
    minWidth: 0,
    marginTop: "auto",
    [onPaper]: { height: "auto !important" },
  }),
);

const Nothing = styled.p({
  position: "absolute",
  inset: 0,
  height: "fit-content",
  margin: "auto",
  color: "var(--text-soft)",
  textAlign: "center",
});

const topHeight = 56;

const Top = styled.div({
  display: "grid",
  placeItems: "center",
  height: topHeight,
  color: "var(--text-soft)",
  [onPaper]: { display: "none" },
});

const More = styled.button(buttonLook, themed);

interface Props {
  conversation: Conversation;
  markRead: () => boolean;
}

function TopIndicator({ conversation }: Pick<Props, "conversation">) {
  const { loadingFetchMore, hasMore, initialLoad, fetchMore } = conversation;
  if (loadingFetchMore) return <NewLoader size={40} isRelative />;
  if (hasMore) {
    return (
      <More type="button" onClick={fetchMore}>
        Fetch More
      </More>
    );
  }
  return initialLoad ? null : "~ Showing All Messages ~";
}

/**
 * The height of a group that was not drawn yet: its header, and a line for each message. Where that is right, as it
 * mostly is, nothing moves when the group comes into the page.
 */
const estimatedHeight = ({ messages }: GroupedChatMessage) => 15 + 32 * messages.length;

/** A group keeps its key, and with it its place, when older or newer messages join it. */
function useKeys(groups: GroupedChatMessage[]) {
  const [former] = useState(() => new Set<string>());
  return useMemo(
    () =>
      groups.map(({ messages }) => {
        const { uuid } = messages.find((message) => former.has(message.uuid)) ?? messages[0];
        former.add(uuid);
        return uuid;
      }),
    [groups, former],
  );
}

/** Of a long conversation only the groups near the reader are in the page; while it is printed, all that are loaded. */
function useRows(groups: GroupedChatMessage[]) {
  const list = useRef<HTMLDivElement>(null);
  const keys = useKeys(groups);
  const isPrinting = useIsPrinting();
  const keyOf = useCallback((index: number) => keys[index] ?? "", [keys]);
  const rows = useVirtualizer({
    count: groups.length,
    getScrollElement: () => list.current,
    getItemKey: keyOf,
    estimateSize: (index) => estimatedHeight(groups[index] as GroupedChatMessage),
    gap: 20,
    paddingStart: topHeight,
    paddingEnd: 16,
    overscan: 4,
    rangeExtractor: isPrinting ? () => [...groups.keys()] : defaultRangeExtractor,
    anchorTo: "end",
    initialRect: { width: 0, height: window.innerHeight },
    // A list that is too short to scroll never tells its place, so it keeps the one given here.
    initialOffset: (all) => Math.max(0, all.getTotalSize() - window.innerHeight),
  });
  return { list, rows };
}

/** The list is drawn again each time a group comes near: hooks that ask the cache belong above it. */
export default function MessageList({ conversation, markRead }: Props) {
  const { data: groups } = conversation;
  const { currentUser: me } = useContext(OnlinePresenceContext);
  const { isMobile } = useMobileDesktopMedia();
  const { list, rows } = useRows(groups);
  const position = useListPosition({ list, rows, conversation, markRead });
  return (
    <Scroller ref={list} role="log" aria-label={t("messages")} tabIndex={0} {...position}>
      <Groups style={{ height: rows.getTotalSize() }}>
        {groups.length > 0 && (
          <Top>
            <TopIndicator conversation={conversation} />
          </Top>
        )}
        {rows.getVirtualItems().map(({ key, index, start }) => {
          const group = groups[index] as GroupedChatMessage;
          return (
            <div key={key} ref={rows.measureElement} className="group-place" data-index={index} style={{ top: start }}>
              <GroupedMessage groupedMessage={group} isOwn={group.user.id === me?.id} avatarSize={isMobile ? 25 : 40} />
            </div>
          );
        })}
      </Groups>
      {groups.length === 0 && !conversation.loading && <Nothing>{t("nothing_here_yet")}</Nothing>}
    </Scroller>
  );
}
