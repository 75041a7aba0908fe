/*
 * Answers a room's calendar with the events that overlap the requested range and that the member
 * may see. Each event passes through standingOf, which settles on one status for this member, and
 * then through toEvent, which writes its times. All times are in seconds until they are written.
 */
import type { CalendarEvent } from "../../app/types/calendar.ts";
import { answerOf, attendeesOf, isOfType } from "../answers.ts";
import { dateOf, eventSpan } from "../eventSpan.ts";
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
  const { start, end } = eventSpan(event_datetime);
  // The order of these checks decides the result. An event that is over reads "Past Event" even
  // for those who attended, while a given answer outranks "Closed" and "At Capacity".
  if (isOfType(organisation, post, "event_vo")) return "view_only";
  if (end < now) return "Past Event";
  const answer = answerOf(member, post);
  if (answer === "Attending" || answer === "Not Attending") return answer;
  // With lockout, an event that starts on Friday at 18:00 closes after Thursday at 18:00.
  if (now > start - (event_datetime?.lockout ? day : 0)) return "Closed";
  // A limit of 0, or none at all, means that any number may attend.
  const limit = Number(viewer_input?.max_responses ?? 0);
  return limit > 0 && attendeesOf(post).length >= limit ? "At Capacity" : "No Response";
}

/** An event for the calendar. Whole days are written without a time, and end on the morning after the last day. */
function toEvent(post: PostRecord, viewer_status: string): CalendarEvent {
  const { event_datetime } = post.values;
  const { allDayChecked = false } = event_datetime ?? {};
  const { start, end } = eventSpan(event_datetime);
  const written = allDayChecked ? dateOf : (time: number) => new Date(time * 1000).toISOString();
  return {
    id: post.post_id,
    title: post.title,
    start: written(start),
    end: written(end),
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
    // A missing or unreadable date becomes NaN here.
    const [from, to] = ["start", "end"].map((name) => Date.parse(c.req.query(name) ?? "") / 1000);
    const isWithin = ({ values: { event_datetime } }: PostRecord) => {
      const { start, end } = eventSpan(event_datetime);
      // The comparisons are negated on purpose: any comparison with NaN is false, so a missing
      // bound leaves that side of the range open. Events that merely overlap the range count too.
      return event_datetime !== undefined && !(end < (from ?? 0)) && !(start > (to ?? 0));
    };
    // Seeing the room is not enough; each post is checked for this member as well.
    const events = postsOf(organisation, room).filter((post) => isWithin(post) && maySee(organisation, member, post));
    return c.json({
      calendar: events.map((post) => toEvent(post, standingOf(organisation, member, post, clock.now()))),
      calendar_settings: { show_calendar_subscription: room.calendar_subscription === 1 },
    });
  });
});
