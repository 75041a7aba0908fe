/*
 * Writes published events as iCalendar files, either one event or all those of a room. Each post
 * becomes a block of lines in eventOf, and answerFile wraps the blocks in a calendar, folds every
 * line and joins them. No member is looked up, so only the status of the post and the room's
 * subscription setting decide what is given out.
 */
import { dateOf, eventSpan } from "../eventSpan.ts";
import { type Request, refuse, routes } from "../http.ts";
import { postsOf } from "../organisation.ts";
import type { PostRecord } from "../records.ts";
import { plainText } from "../searchText.ts";

/** Writes a time as calendar files need it: "20260305T180000Z". */
const timeText = (seconds: number) => new Date(seconds * 1000).toISOString().replace(/[-:]|\.\d+/g, "");

/**
 * Line breaks are replaced last; otherwise the backslash of the new "\n" would be escaped again.
 */
const escaped = (text: string) => text.replace(/[\\;,]/g, "\\$&").replace(/\r?\n/g, "\\n");

/** Breaks a line after at most 75 bytes, as the format demands. The next line begins with a space. */
function folded(line: string): string {
  let [text, bytes] = ["", 0];
  // Iterating over the text yields whole characters, so a character of several bytes is never
  // split between two lines.
  for (const character of line) {
    const size = Buffer.byteLength(character);
    // The count restarts at 1 because the leading space belongs to the new line. After 74 bytes, a
    // two-byte "ü" would make 76 and so moves to the next line.
    if (bytes + size > 75) [text, bytes] = [`${text}\r\n `, 1];
    text += character;
    bytes += size;
  }
  return text;
}

/** Whole days have no time, and end on the morning after the last day. */
function eventOf({ post_id, title, created, edited, values }: PostRecord): string[] {
  const { start, end } = eventSpan(values.event_datetime);
  // The separator is part of the result, since whole days need a parameter before the colon:
  // ";VALUE=DATE:20260405" as opposed to ":20260305T180000Z".
  const written = (moment: number) =>
    values.event_datetime?.allDayChecked ? `;VALUE=DATE:${dateOf(moment).replaceAll("-", "")}` : `:${timeText(moment)}`;
  return [
    "BEGIN:VEVENT",
    `UID:post-${post_id}@acme.test`,
    `DTSTAMP:${timeText(edited || created)}`,
    `DTSTART${written(start)}`,
    `DTEND${written(end)}`,
    `SUMMARY:${escaped(plainText(title))}`,
    `LOCATION:${escaped(String(values.event_location ?? ""))}`,
    "END:VEVENT",
  ];
}

function answerFile(c: Request, name: string, posts: PostRecord[]): Response {
  const events = posts.flatMap(eventOf);
  const lines = ["BEGIN:VCALENDAR", "VERSION:2.0", "PRODID:-//Acme//Events//EN", ...events, "END:VCALENDAR"];
  // Folding comes after escaping, as escapes lengthen a line. Every line, including the last, ends
  // with a carriage return and a line feed.
  return c.body(lines.map((line) => `${folded(line)}\r\n`).join(""), 200, {
    "Content-Type": "text/calendar; charset=utf-8",
    "Content-Disposition": `attachment; filename="${name}.ics"`,
  });
}

/**
 * Both the single file and the room's file use this test, so drafts and posts without event times
 * stay out of each.
 */
const isPublishedEvent = ({ status, values }: PostRecord) => status === "visible" && Boolean(values.event_datetime);

/** Events for other calendars, which send no member's keys. */
export const calendarFiles = routes((app) => {
  app.get("/ics_for_post/:post/events.json", (c) => {
    const post = c.get("service").organisation.posts.get(Number(c.req.param("post")));
    // An unknown post and an unpublished one get the same reply.
    if (!post || !isPublishedEvent(post)) refuse(405, "Not available.");
    return answerFile(c, `event-${post.post_id}`, [post]);
  });

  app.get("/loops/:room/calendars.ics", (c) => {
    const { organisation } = c.get("service");
    const room = organisation.rooms.get(Number(c.req.param("room")));
    // The room must have its subscription turned on; the address alone is not enough.
    if (!room?.calendar_subscription) refuse(405, "Not available.");
    return answerFile(c, `room-${room.loop_id}`, postsOf(organisation, room).filter(isPublishedEvent));
  });
});
