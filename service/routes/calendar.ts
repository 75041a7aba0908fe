import { sharedMoment } from "../../app/_helpers/storedDay.ts";
import type { CalendarEvent } from "../../app/types/calendar.ts";
import { answerOf, attendeesOf, isOfType } from "../answers.ts";
import { allow, memberOf, routes } from "../http.ts";
import { type Organisation, postsOf } from "../organisation.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { roomOf } from "./rooms.ts";

const day = 24 * 60 * 60;

/**
 * The member's answer to an event, or whether it can still be given. Some events close a day before they begin, all
 * others when they begin.
 */
function standingOf(organisation: Organisation, member: MemberRecord, post: PostRecord, now: number): string {
  const { event_datetime, viewer_input } = post.values;
  const [start, end] = [Number(event_datetime?.start_datetime), Number(event_datetime?.end_datetime)];
  if (isOfType(organisation, post, "event_vo")) return "view_only";
  if (end < now) return "Past Event";
  const answer = answerOf(member, post);
  if (answer === "Attending" || answer === "Not Attending") return answer;
  if (now > start - (event_datetime?.lockout ? day : 0)) return "Closed";
  const limit = Number(viewer_input?.max_responses ?? 0);
  return limit > 0 && attendeesOf(post).length >= limit ? "At Capacity" : "No Response";
}

/** An event for the calendar. Whole days are written without a time, and end on the morning after the last day. */
function toEvent(post: PostRecord, viewer_status: string): CalendarEvent {
  const { start_datetime, end_datetime, allDayChecked = false } = post.values.event_datetime ?? {};
  const [start, end] = [Number(start_datetime), Number(end_datetime)];
  const written = (time: number) => new Date(time * 1000).toISOString();
  const writtenDay = (midnight: number) => written(sharedMoment(midnight)).slice(0, 10);
  return {
    id: post.post_id,
    title: post.title,
    start: allDayChecked ? writtenDay(start - 1) : written(start),
    end: allDayChecked ? writtenDay(end + 1) : written(end),
    allDay: allDayChecked,
    viewer_status,
  };
}

export const calendar = routes((app) => {
  app.get("/calendar/:room/events", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const room = roomOf(c);
    allow(maySee(organisation, member, room));
    const [from, to] = ["start", "end"].map((name) => Date.parse(c.req.query(name) ?? "") / 1000);
    const isWithin = ({ values: { event_datetime } }: PostRecord) =>
      event_datetime !== undefined &&
      !(Number(event_datetime.end_datetime) < (from ?? 0)) &&
      !(Number(event_datetime.start_datetime) > (to ?? 0));
    const events = postsOf(organisation, room).filter((post) => isWithin(post) && maySee(organisation, member, post));
    return c.json({
      calendar: events.map((post) => toEvent(post, standingOf(organisation, member, post, clock.now()))),
      calendar_settings: { show_calendar_subscription: room.calendar_subscription === 1 },
    });
  });
});
