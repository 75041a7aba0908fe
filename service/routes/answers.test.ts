/*
 * Sends answers through the service's own routes and checks the reply, the stored state and the
 * outbox. Each test gets a new service, because answers, seats and the clock are changed along the
 * way.
 */
import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
});

/**
 * The address must name the answer field of the post's own form, so its id is looked up instead of
 * being written into each test.
 */
const fieldOf = (post: number) => {
  const { posts, forms } = service.organisation;
  const form = forms.get(posts.get(post)?.form_id ?? 0);
  return form?.fields.find(({ type }) => type === "viewer_input")?.field_id;
};

const answer = (user: string, post: number, value: string) =>
  askAs(service, user, "PUT", `/posts/${post}/viewer_input/${fieldOf(post)}.json`, { value });

const attending = async (user: string, post: number) =>
  (await askAs(service, user, "GET", `/posts/${post}.json`)).posts[0].content.form.viewer_input.value;

// Post 360 is refused until lesson 379 is ticked. The second answer opens nothing, because the
// list names only posts that this very answer has unlocked.
it("opens what waited for the last lesson of a room", async () => {
  expect(await answer("peter", 360, "Attending")).toMatchObject({ status: 400 });
  expect(await answer("peter", 379, "1")).toMatchObject({
    training: { total_training: 2, total_training_complete: 2 },
    newly_available_posts: expect.arrayContaining([{ post_id: 360, title: "Fire drill for helpers" }]),
  });
  expect(await answer("peter", 360, "Attending")).toMatchObject({ status: 200, newly_available_posts: [] });
});

// Post 371 needs approval, so the tick is stored as "pending" and the totals stay equal to those
// after 370. Post 372 is refused because an attachment is still to be seen.
it("counts no lesson that somebody has to approve, or that is still to be seen", async () => {
  const { training } = await answer("peter", 370, "1");
  expect((await answer("peter", 371, "1")).training).toEqual(training);
  expect((await attending("peter", 371)).viewer_input).toBe("pending");
  expect(await answer("peter", 372, "1")).toMatchObject({ status: 400 });
});

// Event 357 has a single seat: Peter gets it only after Ann gives hers up, and the total is 1
// again. Event 358 has begun, and "Perhaps" is not among the choices of 356.
it("gives a seat to nobody when none is left, or the event has begun", async () => {
  expect(await answer("peter", 357, "Attending")).toMatchObject({ status: 400 });
  await answer("ann", 357, "Not Attending");
  expect(await answer("peter", 357, "Attending")).toMatchObject({ status: 200 });
  expect(await attending("peter", 357)).toMatchObject({ viewer_input: "Attending", total_attending: 1 });
  expect(await answer("peter", 358, "Attending")).toMatchObject({ status: 400 });
  expect(await answer("peter", 356, "Perhaps")).toMatchObject({ status: 400 });
});

it("takes answers to a whole day until it has begun for everybody", async () => {
  const times = service.organisation.posts.get(356)?.values.event_datetime;
  // 5 April in Auckland.
  const [start, end] = ["2026-04-05T00:00:01+12:00", "2026-04-05T23:59:59+12:00"].map(
    (time) => Date.parse(time) / 1000,
  );
  // Midnight in Auckland is 12:00 UTC on 4 April. The first answer comes at 14:00 UTC that day,
  // after the stored start, and still counts, since 5 April has not begun everywhere. A day later
  // it has, even at UTC-12, where it begins at 12:00 UTC.
  Object.assign(times ?? {}, { start_datetime: String(start), end_datetime: String(end), allDayChecked: true });
  service.clock.set({ now: Date.parse("2026-04-04T16:00+02:00") / 1000 });
  expect(await answer("peter", 356, "Not Attending")).toMatchObject({ status: 200 });
  service.clock.set({ now: Date.parse("2026-04-05T16:00+02:00") / 1000 });
  expect(await answer("peter", 356, "Attending")).toMatchObject({ status: 400 });
});

it("reminds those who have not answered", async () => {
  await askAs(service, "ann", "POST", "/renotify_no_response/1/notifications/361.json");
  // Of 120 people invited, 70 attend and 10 do not, which leaves 40 to remind. Peter's refused
  // request comes after this count.
  expect(service.outbox).toHaveLength(40);
  expect(await askAs(service, "peter", "POST", "/renotify_no_response/1/notifications/361.json")).toMatchObject({
    status: 405,
  });
});
