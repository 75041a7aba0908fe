/*
 * Tests how SavedSwitch behaves when turns come faster than the service answers, and when the
 * service refuses. A hand-driven service keeps each request open until the test answers it, so
 * turns can be placed exactly between a request and its answer.
 */
import { expect, it } from "vitest";
import { SavedSwitch } from "./SavedSwitch";

/** A service that answers when it is told to. */
function slowService() {
  const sent: boolean[] = [];
  const answers: { take: () => void; refuse: () => void }[] = [];
  const send = (isOn: boolean) => {
    sent.push(isOn);
    return new Promise<void>((resolve, reject) => answers.push({ take: resolve, refuse: () => reject(new Error()) }));
  };
  return { sent, answers, send };
}

it("sends the last turn after the first was answered, and nothing when that changes nothing", async () => {
  const { sent, answers, send } = slowService();
  const like = new SavedSwitch(false, send);
  const turned = like.turn(true);
  like.turn(false);
  expect(sent).toEqual([true]);
  answers[0]?.take();
  // The second request leaves only when the awaiting loop resumes, after take() has returned, so
  // the test has to poll.
  await expect.poll(() => sent).toEqual([true, false]);
  like.turn(true);
  like.turn(false);
  answers[1]?.take();
  await turned;
  expect(sent).toEqual([true, false]);
  expect(like.isOn).toBe(false);
});

it("stays as the service has it when a turn is refused", async () => {
  const { answers, send } = slowService();
  const like = new SavedSwitch(true, send);
  const turned = like.turn(false);
  answers[0]?.refuse();
  await expect(turned).rejects.toThrow();
  expect(like.isOn).toBe(true);
});
