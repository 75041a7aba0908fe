// @vitest-environment jsdom
import { videoAnalytics } from "app/_helpers/videoAnalytics";
import jQuery from "jquery";
import { afterEach, beforeEach, expect, it, vi } from "vitest";

/**
 * Builds a new `Response` for each call, because a body can be read only once.
 */
const send = vi.fn((_address: string, _options?: RequestInit) => Promise.resolve(new Response("{}")));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("fetch", send);
  vi.stubGlobal("ZELTO", { appSettings: {} });
  // The counter is one object for the whole module, so its figures would otherwise carry over from
  // test to test.
  Object.assign(videoAnalytics, { currentAtomId: 0, totalSecondsWatched: 0 });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  send.mockClear();
});

/** A player tells where it is four times a second. */
function play(atomId: number, from: number, to: number, duration = 60): void {
  // The first call only switches to the video. A step then counts once the position is more than 5
  // past the last one: at 5.25, 10.5, 15.75 and so on, so playing to 12 gives 10 seconds.
  for (let position = from; position <= to; position += 0.25) videoAnalytics.playing(atomId, duration, position, 5);
}

const reported = () =>
  send.mock.calls.map(([address]) => {
    const query = new URL(address, location.href).searchParams;
    return [query.get("atom_id"), query.get("seconds_watched")].map(Number);
  });

it("reports ten seconds after the last step that counts", () => {
  play(1, 0, 12);
  vi.advanceTimersByTime(9_999);
  expect(reported()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported()).toEqual([[1, 10]]);
});

it("counts a film as seen at its end, also after a jump, and tells the post", async () => {
  const look = vi.fn();
  jQuery("<div class='requireOverlay'>").appendTo(document.body).on("complete", look);
  play(1, 0, 7);
  // Stands for a jump to 55. No further step counts from there, since 60 - 5 is not above 55;
  // reaching the duration sets the total to 60.
  videoAnalytics.lastDurationEvent = 55;
  play(1, 55, 60);
  expect(reported()).toEqual([[1, 60]]);
  await vi.waitFor(() => expect(look).toHaveBeenCalledTimes(1));
  vi.advanceTimersByTime(20_000);
  // The end clears the timer that the step at 5.25 had started, so no second report follows.
  expect(reported()).toHaveLength(1);
});

it("reports a film that was seen to its end until the service knows", async () => {
  send.mockResolvedValueOnce(new Response("{}", { status: 500 }));
  play(1, 0, 60);
  // The async variant lets promise callbacks run between timers: the failure has to be handled
  // before the repeat is scheduled. The second report succeeds, which ends the repetition.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(reported()).toEqual([
    [1, 60],
    [1, 60],
  ]);
});

it("reports what was seen of a film when another one begins, or when the page is left", () => {
  play(1, 0, 27);
  play(2, 0, 6);
  // Steps at 5.25, 10.5, 15.75, 21 and 26.25 make 25; the switch sends them without waiting for
  // the timer.
  expect(reported()).toEqual([[1, 25]]);
  window.dispatchEvent(new Event("beforeunload"));
  expect(reported()).toEqual([
    [1, 25],
    [2, 5],
  ]);
  expect(send.mock.lastCall?.[1]).toMatchObject({ keepalive: true });
});
