/*
 * Checks the calendar reply and the calendar files against the sample data of a fresh service.
 * Each test first moves the request's range or an event's times to known moments, and then
 * compares what comes out. Changes are made directly on the stored records, so a service is never
 * shared between tests.
 */
import { expect, it } from "vitest";
import { createAnswers } from "../app.ts";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

it("the calendar has the member's answer to each event within its range", async () => {
  const service = new Service();
  const day = 86_400_000;
  const now = service.clock.now() * 1000;
  // The clock counts seconds and dates need milliseconds, hence the factor above. The range runs
  // from two days ago to six days ahead, so that it takes in an event that is over.
  const [start, end] = [now - 2 * day, now + 6 * day].map((time) => new Date(time).toISOString());
  const { calendar } = await askAs(service, "peter", "GET", `/calendar/31/events.json?start=${start}&end=${end}`);
  const standings = Object.fromEntries(
    calendar.map((event: { id: number; viewer_status: string }) => [event.id, event.viewer_status]),
  );
  expect(standings).toMatchObject({
    355: "Attending",
    357: "At Capacity",
    358: "Closed",
    359: "Past Event",
    363: "No Response",
  });
  // This event is in two weeks, outside of the range.
  expect(standings).not.toHaveProperty("361");
});

it("whole days are those that the author has picked", async () => {
  const service = new Service();
  const times = service.organisation.posts.get(355)?.values.event_datetime;
  // From 5 to 6 March in Berlin.
  const [start, end] = [Date.UTC(2026, 2, 4, 23, 0, 1), Date.UTC(2026, 2, 6, 22, 59, 59)].map((time) => time / 1000);
  // The stored times are changed in place, and as text, because the route reads this same object.
  Object.assign(times ?? {}, { start_datetime: String(start), end_datetime: String(end), allDayChecked: true });
  const { calendar } = await askAs(service, "peter", "GET", "/calendar/31/events.json?start=2026-03-01&end=2026-04-01");
  const event = calendar.find(({ id }: { id: number }) => id === 355);
  // The end is exclusive: the last day is the 6th, so the calendar gets the 7th.
  expect(event).toMatchObject({ start: "2026-03-05", end: "2026-03-07", allDay: true });
});

it("a room's events are a file for other calendars", async () => {
  const service = new Service();
  // Calls the app without a signed-in member. A path that the app does not answer reads as empty
  // text.
  const read = async (path: string) =>
    (await createAnswers(service)(path, false)?.(new Request(`http://local${path}`)))?.text() ?? "";
  const event = service.organisation.posts.get(362);
  // The semicolon and comma need escaping, and the umlauts take two bytes each, so the title also
  // tests folding by bytes.
  const title = "Tag der offenen Tür; für alle, die uns kennenlernen möchten, und ihre Familien";
  Object.assign(event ?? {}, { title, edited: Date.UTC(2026, 3, 1) / 1000 });
  // 5 April in Auckland.
  const [start, end] = ["2026-04-05T00:00:01+12:00", "2026-04-05T23:59:59+12:00"].map(
    (time) => Date.parse(time) / 1000,
  );
  // In UTC these times begin on 4 April at 12:00:01, so merely cutting the date from the UTC text
  // would give the wrong day.
  Object.assign(event?.values.event_datetime ?? {}, { start_datetime: String(start), end_datetime: String(end) });

  const file = await read("/loops/31/calendars.ics");
  // The limit is in bytes, not characters, and holds for the lines before they are joined again.
  expect(Math.max(...file.split("\r\n").map((line) => Buffer.byteLength(line)))).toBeLessThanOrEqual(75);
  // Undoes folding and escaping, so that the title can be found in one piece.
  const text = file.replaceAll("\r\n ", "").replaceAll("\\", "");
  for (const line of ["DTSTART;VALUE=DATE:20260405", "DTEND;VALUE=DATE:20260406", "DTSTAMP:20260401T000000Z", title])
    expect(text).toContain(line);

  // A draft must vanish from the room's file and from the address of the single event.
  Object.assign(event ?? {}, { status: "draft" });
  expect(await read("/loops/31/calendars.ics")).not.toContain("UID:post-362@");
  expect(await read("/ics_for_post/362/events.json?cal=ical")).not.toContain("BEGIN");
});
