/*
 * Draws one author's run of messages: the picture, a line beside it, a header with the name and
 * the time of the first message, then each message in order. The list hands over a group, and the
 * memo at the end decides by the message records whether it is drawn again. A group must hold at
 * least one message, because the header reads the first one.
 */
import LiveProfileIcon from "app/_components/elements/LiveProfileIcon";
import { useToday } from "app/_helpers/hooks/useToday";
import type { GroupedChatMessage } from "app/graphql/hooks/chat";
import dayjs from "dayjs";
import calendar from "dayjs/plugin/calendar";
import { memo } from "react";
import { Message } from "./Message";

dayjs.extend(calendar);

interface Props {
  groupedMessage: GroupedChatMessage;
  /** The signed-in member wrote the messages. */
  isOwn: boolean;
  avatarSize: number;
}

function Grouped({ groupedMessage: { user, messages }, isOwn, avatarSize }: Props) {
  // The header words its time relative to the current day, and the memo holds back redraws from
  // the parent, so a redraw for another reason has to start from a hook in here.
  useToday();
  return (
    <section className="chat-message-group">
      <div className="group-picture">
        <LiveProfileIcon user={user} size={avatarSize} />
      </div>
      <div className={isOwn ? "group-line own" : "group-line"} />
      <h3 className="group-header">
        <a href={`/members/${user.id}/profiles`} className="group-author appLink">
          {user.displayName}
        </a>
        ( {dayjs.unix(messages[0].timestamp).calendar()} )
      </h3>
      {messages.map((message, index) => (
        <Message key={message.uuid} message={message} showTimeOnHover={index > 0} />
      ))}
    </section>
  );
}

/** Groups are made anew with each change of the list; their messages stay the same records. */
const isUnchanged = (before: Props, after: Props) =>
  before.isOwn === after.isOwn &&
  before.avatarSize === after.avatarSize &&
  before.groupedMessage.messages.length === after.groupedMessage.messages.length &&
  before.groupedMessage.messages.every((message, index) => message === after.groupedMessage.messages[index]);

/**
 * Records are compared by identity: a changed message shows only if it arrives as a new object.
 */
const GroupedMessage = memo(Grouped, isUnchanged);
export default GroupedMessage;
