import { expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

it("the calendar has the member's answer to each event within its range", async () => {
  const service = new Service();
  const day = 86_400_000;
  const now = service.clock.now() * 1000;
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
  Object.assign(times ?? {}, { start_datetime: String(start), end_datetime: String(end), allDayChecked: true });
  const { calendar } = await askAs(service, "peter", "GET", "/calendar/31/events.json?start=2026-03-01&end=2026-04-01");
  const event = calendar.find(({ id }: { id: number }) => id === 355);
  expect(event).toMatchObject({ start: "2026-03-05", end: "2026-03-07", allDay: true });
});
