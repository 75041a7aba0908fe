/*
 * Drives `saveChoice` with a save that stays open until the test settles it, so that more taps can
 * come meanwhile. `shown` stands for the screen, and the calls of `save` tell what was sent, in
 * order.
 */
import { expect, it, vi } from "vitest";
import { saveChoice } from "./saveChoice";
import { tellFailure } from "./tellFailure";

vi.mock("./tellFailure", () => ({ tellFailure: vi.fn() }));

/** A switch that starts off, and a service that answers when the test tells it to. */
function setUp() {
  const answers: { accept: (value?: unknown) => void; refuse: (failure?: unknown) => void }[] = [];
  const save = vi.fn((_value: number) => new Promise((accept, refuse) => answers.push({ accept, refuse })));
  let shown = 0;
  const choose = (value: number, saved = 0) =>
    saveChoice({ name: "switch", saved, value, save, show: (now) => (shown = now) });
  const answer = async (how: "accept" | "refuse", value?: unknown) => {
    // Settles the oldest open save; with none open, as after a refused first tap, it does nothing.
    answers.shift()?.[how](value);
    // A timer runs after all promise callbacks that are due, so `saveChoice` has reacted before
    // the test goes on.
    await new Promise((resolve) => setTimeout(resolve));
  };
  const drawAnew = (value: number) => {
    shown = value;
  };
  return { choose, answer, drawAnew, sent: () => save.mock.calls.flat(), shown: () => shown };
}

it("shows a choice at once, and the old one again when it is refused", async () => {
  const { choose, answer, sent, shown } = setUp();
  const refused = choose(1);
  expect(shown()).toBe(1);
  await answer("refuse");
  expect([shown(), sent(), await refused]).toEqual([0, [1], false]);
  // Nothing here resets this count, so it holds only while no earlier test has a refusal.
  expect(tellFailure).toHaveBeenCalledTimes(1);
  const taken = choose(1);
  await answer("accept");
  expect([shown(), sent(), await taken]).toEqual([1, [1, 1], true]);
});

it.each([
  ["accept", "accept", 0, [1, 0]],
  ["accept", "refuse", 1, [1, 0]],
  // After the refusal the service still has the value that the second tap asks for.
  ["refuse", "accept", 0, [1]],
] as const)("hears the second tap after the first: %s, %s", async (first, second, atLast, sentAtLast) => {
  const { choose, answer, sent, shown } = setUp();
  // The second tap's 1 is what the screen shows by then; the service has not answered yet, so 0
  // waits.
  const taps = Promise.all([choose(1), choose(0, 1)]);
  expect([shown(), sent()]).toEqual([0, [1]]);
  await answer(first);
  await answer(second);
  expect([shown(), sent()]).toEqual([atLast, sentAtLast]);
  // Each tap learns whether its own value is what the service has now.
  expect(await taps).toEqual([atLast === 1, atLast === 0]);
});

it("sends a value once more when the answer was lost, for the service may have it", async () => {
  const { choose, answer, sent, shown } = setUp();
  const taps = [choose(1), choose(0)];
  // With status 0 it is unknown whether 1 arrived. So 1 goes out again before 0, and three answers
  // are needed.
  await answer("refuse", { status: 0 });
  await answer("accept");
  await answer("accept");
  expect([shown(), sent(), await taps[1]]).toEqual([0, [1, 1, 0], true]);
});

it("sends nothing for taps that end where the service is", async () => {
  const { choose, answer, sent, shown } = setUp();
  for (const value of [1, 0]) choose(value);
  await answer("accept");
  // These taps come while 0 is being saved and end at 0, so its answer leaves nothing to send.
  for (const value of [1, 0]) choose(value);
  await answer("accept");
  expect([shown(), sent()]).toEqual([0, [1, 0]]);
});

it("shows what was saved also where the screen was drawn anew meanwhile", async () => {
  const { choose, answer, drawAnew, shown } = setUp();
  choose(1);
  drawAnew(0);
  await answer("accept");
  expect(shown()).toBe(1);
});
