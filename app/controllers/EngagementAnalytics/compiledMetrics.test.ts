/*
 * Checks the growing waits of compiledMetrics with fake timers and a mocked request, up to one
 * millisecond before each next request is due.
 */
import { beforeEach, expect, it, vi } from "vitest";

/**
 * Vitest moves vi.mock above the imports, so the mock it uses has to be hoisted too.
 */
const ask = vi.hoisted(() => vi.fn());
vi.mock("app/_helpers/request", () => ({ requestOrThrow: ask }));

beforeEach(() => {
  vi.useFakeTimers();
  ask.mockReset();
});

const asked = () => ask.mock.calls.map(([path]) => path);

it("waits longer each time, and asks for what the last answer named", async () => {
  const { compiledMetrics } = await import("./compiledMetrics");
  const pending = (q: string) => ask.mockResolvedValueOnce({ p: true, q });
  pending("job-1");
  pending("job-2");
  ask.mockResolvedValueOnce({ active_users: 3 });
  const { signal } = new AbortController();
  const metrics = compiledMetrics("week", signal);
  await vi.advanceTimersByTimeAsync(4999);
  expect(asked()).toEqual(["/appmetrics.json?q=week"]);
  await vi.advanceTimersByTimeAsync(1);
  expect(asked()).toHaveLength(2);
  // The second wait is 5000 * 1.5 = 7500 ms.
  await vi.advanceTimersByTimeAsync(7499);
  expect(asked()).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1);
  expect(asked()).toEqual(["week", "job-1", "job-2"].map((q) => `/appmetrics.json?q=${q}`));
  expect(await metrics).toEqual({ active_users: 3 });

  // The next visit begins with the waiting time that this one had reached.
  pending("week");
  const visit = new AbortController();
  const left = compiledMetrics("week", visit.signal).catch(() => "ended");
  // The wait is now 7500 * 1.5 = 11250 ms. The fourth request is this visit's first, and the abort
  // comes just before a fifth.
  await vi.advanceTimersByTimeAsync(11_249);
  expect(asked()).toHaveLength(4);
  visit.abort();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked()).toHaveLength(4);
  expect(await left).toBe("ended");
});
