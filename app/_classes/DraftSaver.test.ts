/*
 * Takes a DraftSaver through typing, slow and failing answers, resets and leaving, all on a fake
 * clock. The saver collects its body from the shared variable text, and each send leaves a promise
 * in answers. A test settles these by index, in whatever order it likes, and then compares the
 * bodies and ids that were sent. An undefined id means that a draft is being created, a number
 * that it is updated.
 */
import { ServiceError } from "app/_helpers/ServiceError";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { DraftSaver } from "./DraftSaver";

let text = "";
/**
 * In the order of the calls to send. An entry that is not settled is a save still on its way.
 */
let answers: { resolve(id?: number): void; reject(failure: Error): void }[] = [];
const send = vi.fn((_body: string, _id?: number) => {
  return new Promise<number | undefined>((resolve, reject) => answers.push({ resolve, reject }));
});
const sent = () => send.mock.calls.map(([body, id]) => [body, id]);
/**
 * Lets promise callbacks run while the clock stays put, so a save that is sent here did not wait
 * for its interval.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
let saver: DraftSaver<string>;

function type(more: string): void {
  text += more;
  saver.change();
}

beforeEach(() => {
  vi.useFakeTimers();
  text = "";
  answers = [];
  send.mockClear();
  saver = new DraftSaver({ collect: () => text, send, firstAfter: 6000, thenEvery: 10_000 });
});

describe("a draft that is being written", () => {
  it("is created once, and updated with what was typed meanwhile", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    // Three intervals pass without a second send: while the id is unknown, another one would
    // create a second draft.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(sent()).toEqual([["a", undefined]]);
    answers[0]?.resolve(7);
    await settle();
    expect(sent()).toEqual([
      ["a", undefined],
      ["ab", 7],
    ]);
    answers[1]?.resolve();
    // Nothing was typed after "ab", so no further save falls due.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(send).toHaveBeenCalledTimes(2);
  });

  it("is sent again after a failure", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    answers[0]?.reject(new Error("offline"));
    // The failed save brought no id, so the next attempt is again a creation.
    await vi.advanceTimersByTimeAsync(10_000);
    expect(sent()).toEqual([
      ["a", undefined],
      ["a", undefined],
    ]);
  });

  it("gives its id to all who need it, and none after a reset", async () => {
    // Both callers share one creation, which happens even though nothing has been typed.
    const ids = Promise.all([saver.needId(), saver.needId()]);
    await settle();
    expect(send).toHaveBeenCalledTimes(1);
    answers[0]?.resolve(7);
    expect(await ids).toEqual([7, 7]);

    saver.reset();
    const waiting = saver.needId();
    await settle();
    saver.reset(9);
    // This answer belongs to the draft given up by the reset. Its id 8 must not replace 9, and
    // whoever waited for it gets an error instead of a foreign id.
    answers[1]?.resolve(8);
    await expect(waiting).rejects.toThrow("gone");
    expect(saver.id).toBe(9);
  });

  it("is saved last as it stood when the member left, under the id that was still on its way", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    const left = saver.leave();
    // Changed right after leave, while the first save is still open. That "ab" is sent later shows
    // that the body was collected during the call to leave.
    text = "another post";
    answers[0]?.resolve(7);
    await settle();
    expect(sent().at(-1)).toEqual(["ab", 7]);
    answers[1]?.resolve();
    await left;
    await vi.advanceTimersByTimeAsync(30_000);
    expect([send.mock.calls.length, saver.id]).toEqual([2, undefined]);
  });

  it("takes nothing of the next one: what still waited is not sent after a reset", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    saver.save();
    // The reset rejects this promise, and an unhandled rejection would make the run fail.
    saver.needId().catch(() => {});
    saver.reset(9);
    text = "another post";
    answers[0]?.reject(new Error("offline"));
    await settle();
    // The failure of the old save must not plan another attempt either, as that would collect the
    // text of the next post.
    expect([send.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0]);
  });

  it("is sent again when the member left while it was failing", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    saver.leave();
    answers[0]?.reject(new Error("offline"));
    // The clock does not move here, so the second attempt follows the failure directly instead of
    // waiting for the interval.
    await settle();
    expect(sent()).toEqual([
      ["a", undefined],
      ["a", undefined],
    ]);
  });

  it("is tried again after its screen has gone, unless the service refuses it for good", async () => {
    type("a");
    const left = saver.leave();
    await settle();
    answers[0]?.reject(new ServiceError("Down", 503));
    await vi.advanceTimersByTimeAsync(10_000);
    expect(send).toHaveBeenCalledTimes(2);
    // After 503 the save was tried again, but 405 is final: the promise of leave rejects and no
    // attempt follows.
    answers[1]?.reject(new ServiceError("Gone", 405));
    await expect(left).rejects.toThrow();
    await vi.advanceTimersByTimeAsync(30_000);
    expect(send).toHaveBeenCalledTimes(2);
  });

  it("is saved after it was opened again while its last words were still to be sent", async () => {
    saver.reset(7);
    type("a");
    saver.leave();
    await settle();
    answers[0]?.reject(new ServiceError("Offline"));
    await settle();
    // The same draft is opened again while the retry of "a" is pending. Only one more save goes
    // out, with the newer text, so the old words cannot overwrite it.
    saver.reset(7);
    text = "ab";
    await vi.advanceTimersByTimeAsync(10_000);
    expect(sent()).toEqual([
      ["a", 7],
      ["ab", 7],
    ]);
  });

  it("goes out whole while an older save is on its way, when the window may close", async () => {
    saver.reset(7);
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    saver.saveAtOnce();
    // Checked without any await, because a closing window leaves no time for one. Sending beside
    // the open save is possible since the id 7 is known.
    expect(sent().at(-1)).toEqual(["ab", 7]);
    // The older text may have arrived last.
    answers[1]?.resolve();
    answers[0]?.resolve();
    await settle();
    expect(sent()).toEqual([
      ["a", 7],
      ["ab", 7],
      ["ab", 7],
    ]);
  });

  it("is not made twice when the window may close", async () => {
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    // Without an id, sending at once would create a second draft. The text waits for the first
    // answer and then goes out under 7.
    saver.saveAtOnce();
    await settle();
    expect(sent()).toEqual([["a", undefined]]);
    answers[0]?.resolve(7);
    await settle();
    expect(sent().at(-1)).toEqual(["ab", 7]);
  });

  it("keeps its last words when it is closed while publishing still waits", async () => {
    saver.reset(7);
    type("a");
    await vi.advanceTimersByTimeAsync(6000);
    type("b");
    saver.save(true, () => "published");
    // Leaving while the publishing save is still queued behind the open one must not lose the "b"
    // typed in between.
    saver.leave();
    answers[0]?.resolve();
    await settle();
    expect(sent().at(-1)).toEqual(["ab", 7]);
  });
});
