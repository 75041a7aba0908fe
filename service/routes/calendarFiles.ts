import { refuse, routes } from "../http.ts";
import type { PostRecord } from "../records.ts";

/** Writes a time as calendar files need it: "20260305T180000Z". */
const timeText = (seconds: unknown) => new Date(Number(seconds) * 1000).toISOString().replace(/[-:]|\.\d+/g, "");

const escaped = (text: string) => text.replace(/[\\;,]/g, "\\$&").replace(/\r?\n/g, "\\n");

function eventOf({ post_id, title, created, values }: PostRecord): string[] {
  const { start_datetime, end_datetime } = values.event_datetime ?? {};
  return [
    "BEGIN:VEVENT",
    `UID:post-${post_id}@acme.test`,
    `DTSTAMP:${timeText(created)}`,
    `DTSTART:${timeText(start_datetime)}`,
    `DTEND:${timeText(end_datetime)}`,
    `SUMMARY:${escaped(title)}`,
    `LOCATION:${escaped(String(values.event_location ?? ""))}`,
    "END:VEVENT",
  ];
}

/** Events for other calendars, which send no member's keys. */
export const calendarFiles = routes((app) => {
  app.get("/ics_for_post/:post/events.json", (c) => {
    const post = c.get("service").organisation.posts.get(Number(c.req.param("post")));
    if (!post?.values.event_datetime) refuse(405, "Not available.");
    const lines = ["BEGIN:VCALENDAR", "VERSION:2.0", "PRODID:-//Acme//Events//EN", ...eventOf(post), "END:VCALENDAR"];
    return c.body(`${lines.join("\r\n")}\r\n`, 200, {
      "Content-Type": "text/calendar; charset=utf-8",
      "Content-Disposition": `attachment; filename="event-${post.post_id}.ics"`,
    });
  });
});
