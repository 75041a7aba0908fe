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
