import LiveProfileIcon from "app/_components/elements/LiveProfileIcon";
import { onPhone } from "app/ChatView/layout";
import type { GroupedChatMessage } from "app/graphql/hooks/chat";
import styled from "app/theme/styled";
import dayjs from "dayjs";
import calendar from "dayjs/plugin/calendar";
import { memo } from "react";
import { Message } from "./Message";

dayjs.extend(calendar);

/** The gutter on the left holds the picture, the line and the times of the messages. */
const Group = styled.section({
  minWidth: 0,
  minHeight: 40,
  paddingLeft: "4.2rem",
  [onPhone]: { paddingLeft: "2.5rem" },
});

const Picture = styled.div({ position: "absolute", left: 0, top: 0 });

const Line = styled.div({
  position: "absolute",
  left: 54,
  top: 2,
  bottom: 0,
  width: 1,
  background: "#8c8e91",
  "&.own": { left: 53, width: 2, background: "var(--theme-ink-a)" },
  [onPhone]: { display: "none" },
});

const Header = styled.h3({
  margin: 0,
  color: "var(--text-soft)",
  fontSize: 12,
  fontWeight: 400,
  lineHeight: "20px",
  overflowWrap: "anywhere",
});

const Name = styled.a({
  marginRight: "var(--space-2)",
  color: "var(--theme-ink-a)",
  fontSize: 14,
  fontWeight: 600,
  textDecoration: "none",
  cursor: "pointer",
  ":hover": { textDecoration: "underline" },
});

interface Props {
  groupedMessage: GroupedChatMessage;
  /** The member's own words. */
  isOwn: boolean;
  avatarSize: number;
}

function Grouped({ groupedMessage: { user, messages }, isOwn, avatarSize }: Props) {
  return (
    <Group className="chat-message-group">
      <Picture>
        <LiveProfileIcon user={user} size={avatarSize} />
      </Picture>
      <Line className={isOwn ? "own" : undefined} />
      <Header>
        <Name href={`/members/${user.id}/profiles`} className="appLink">
          {user.displayName}
        </Name>
        ( {dayjs.unix(messages[0].timestamp).calendar()} )
      </Header>
      {messages.map((message, index) => (
        <Message key={message.uuid} message={message} showTimeOnHover={index > 0} />
      ))}
    </Group>
  );
}

/** Groups are made anew with each change of the list; their messages stay the same records. */
const isUnchanged = (before: Props, after: Props) =>
  before.isOwn === after.isOwn &&
  before.avatarSize === after.avatarSize &&
  before.groupedMessage.messages.length === after.groupedMessage.messages.length &&
  before.groupedMessage.messages.every((message, index) => message === after.groupedMessage.messages[index]);

const GroupedMessage = memo(Grouped, isUnchanged);
export default GroupedMessage;
