import { NewLoader } from "app/_components/elements";
import { buttonLook, themed } from "app/_components/FormElements/looks";
import { useMobileDesktopMedia } from "app/_helpers/hooks";
import { onPhone } from "app/ChatView/layout";
import { type Conversation, useMarkAllChatMessagesRead } from "app/graphql/hooks/chat";
import { useUser } from "app/graphql/hooks/user/query";
import styled from "app/theme/styled";
import { useRef } from "react";
import GroupedMessage from "./GroupedMessage";
import { useListPosition } from "./useListPosition";
import { useNearness, WhenNear } from "./WhenNear";

/** The list keeps its place by itself: browsers that do so too would move it twice. */
const Scroller = styled.div({ height: "100%", overflowY: "auto", overflowAnchor: "none" });

/** A short conversation stands just above the composer. */
const Column = styled.div({
  display: "flex",
  alignItems: "end",
  boxSizing: "border-box",
  minHeight: "100%",
  padding: "var(--space-4) var(--space-5)",
  [onPhone]: { padding: "var(--space-3)" },
});

const Groups = styled.div({
  flex: 1,
  minWidth: 0,
  "& > *": { boxSizing: "border-box" },
  "& > * + *": { paddingTop: 20 },
});

/** As high whatever it holds, so that nothing moves when a page is asked for. */
const Top = styled.div({
  display: "grid",
  placeItems: "center",
  height: 40,
  color: "var(--text-soft)",
});

const More = styled.button(buttonLook, themed);

interface Props {
  roomId: number;
  conversation: Conversation;
}

function TopIndicator({ conversation }: Pick<Props, "conversation">) {
  const { loadingFetchMore, hasMore, initialLoad, fetchMore } = conversation;
  if (loadingFetchMore) {
    return (
      <Top>
        <NewLoader size={40} isRelative />
      </Top>
    );
  }
  if (hasMore) {
    return (
      <Top>
        <More type="button" onClick={fetchMore}>
          Fetch More
        </More>
      </Top>
    );
  }
  return initialLoad ? null : <Top>~ Showing All Messages ~</Top>;
}

export default function MessageList({ roomId, conversation }: Props) {
  const { data: groups } = conversation;
  const { data: me } = useUser();
  const { isMobile } = useMobileDesktopMedia();
  const { markAllChatMessagesRead } = useMarkAllChatMessagesRead({ roomId });
  const list = useRef<HTMLDivElement>(null);
  const column = useRef<HTMLDivElement>(null);
  const markRead = () => {
    markAllChatMessagesRead().catch(() => {});
  };
  const position = useListPosition({ list, column, conversation, markRead });
  const watch = useNearness(list);
  return (
    <Scroller ref={list} role="log" tabIndex={0} {...position}>
      <Column ref={column}>
        <Groups>
          {groups.length > 0 && <TopIndicator conversation={conversation} />}
          {groups.map((group) => (
            <WhenNear key={group.messages[0].uuid} list={list} watch={watch}>
              <GroupedMessage groupedMessage={group} isOwn={group.user.id === me?.id} avatarSize={isMobile ? 25 : 40} />
            </WhenNear>
          ))}
        </Groups>
      </Column>
    </Scroller>
  );
}
