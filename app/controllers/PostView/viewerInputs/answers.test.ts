/*
 * Checks the rules for answers to a post: when it is too late to withdraw, what is stored after an
 * answer, and which number is shown beside it. The posts are plain objects with only the fields
 * that the functions read, and the current time is passed in, so neither the service nor the clock
 * matters. The storing functions change the post they are given, so those tests look at the post
 * afterwards.
 */
import type { Row } from "app/controllers/postListItemView/RowDetails";
import type { ViewerInputValue } from "app/types/posts";
import { describe, expect, it } from "vitest";
import { type Answerer, countOf } from "./answerCount";
import { isTooLateToWithdraw, storeChoice, storeTick } from "./answers";

const hour = 3_600_000;

const postWith = (form: object, more: object = {}) => ({ content: { form }, ...more }) as Row;

/**
 * The start is given as text in seconds, while `Date` counts milliseconds. Without a start the
 * field stays undefined, which the last case of the table needs.
 */
const event = (start: Date | undefined, answer: string, lockout = true) =>
  postWith({
    event_datetime: { value: { lockout, start_datetime: start && String(start.getTime() / 1000) } },
    viewer_input: { value: { viewer_input: answer } },
  });

describe("the last day before an event", () => {
  // Noon on 10 June, since months count from 0. The limit is noon on the 11th: an event 25 hours
  // ahead starts at 13:00 and can still be declined, one 23 hours ahead starts at 11:00 and can't.
  const now = new Date(2026, 5, 10, 12);
  const inHours = (hours: number) => new Date(now.getTime() + hours * hour);
  it.each([
    ["a day is left", inHours(25), "Attending", "Not Attending", true, false],
    ["less than a day is left", inHours(23), "Attending", "Not Attending", true, true],
    ["it has begun", inHours(-1), "Attending", "Not Attending", true, true],
    ["nobody minds", inHours(23), "Attending", "Not Attending", false, false],
    ["somebody comes after all", inHours(23), "Not Attending", "Attending", true, false],
    ["they had not promised to come", inHours(23), "", "Not Attending", true, false],
    ["it has no start", undefined, "Attending", "Not Attending", true, false],
  ])("when %s", (_, start, answer, choice, lockout, isRefused) => {
    expect(isTooLateToWithdraw(event(start, answer, lockout), choice, now)).toBe(isRefused);
  });
});

describe("a stored answer", () => {
  it("of a button replaces the record, and still needs its approval", () => {
    const post = postWith({ done: { name: "done", value: { viewer_input: 1, require_approval: 1 } } });
    // The answer 0 takes the place of the whole record, so the approval flag, which was inside
    // `value`, has to turn up beside it.
    storeTick(post, "done", 0, 1);
    expect(post.content?.form.done).toEqual({ name: "done", value: 0, require_approval: 1 });
  });

  it("of a choice keeps what the author settled, and counts the seat", () => {
    const value: ViewerInputValue = { viewer_input: "Attending", max_responses: "5", total_attending: 5 };
    const post = postWith({ viewer_input: { name: "viewer_input", value } });
    // The same answer again adds 1 and takes away 1, so the count stays 5. The second choice adds
    // 0 and takes away 1, which gives 4.
    storeChoice(post, "Attending");
    expect(post.content?.form.viewer_input?.value).toEqual(value);
    storeChoice(post, "Not Attending");
    expect(post.content?.form.viewer_input?.value).toEqual({
      viewer_input: "Not Attending",
      max_responses: "5",
      total_attending: 4,
    });
  });

  it("of a shared task counts among the finished ones", () => {
    const post = postWith({}, { group_task: { total_assigned: 3, total_completed: 1 } });
    // There was no answer before, so one more is finished: 1 + 1 = 2. The stored value gains no
    // `total_attending`, as none was there to adjust.
    storeChoice(post, "Completed");
    expect(post.content?.form.viewer_input?.value).toEqual({ viewer_input: "Completed" });
    expect(post.group_task?.total_completed).toBe(2);
  });
});

describe("the count of an answer", () => {
  // The first `disabled` members are the disabled ones. Only the status is filled in, because
  // counting reads nothing else.
  const members = (amount: number, disabled = 0) =>
    Array.from({ length: amount }, (_, i) => ({ status: i < disabled ? "disabled" : "active" }) as Answerer);
  // 14 names are fewer than a page of 30, so they are counted: 14 − 2 = 12 without the disabled. A
  // full page of 30, or a count of 99 or more, leaves the service's number. "Attending" keeps
  // disabled members, and the text "0" matches the number 0, giving 3 − 1 = 2.
  it.each([
    ["is that of the names when all of them are there", 14, members(14, 2), "no_response", 12],
    ["is the service's when more are to come", 40, members(30, 1), "no_response", 40],
    ["is the service's for large lists", 150, members(12), "Attending", 150],
    ["holds those who have left but had promised to come", 14, members(14, 2), "Attending", 14],
    ["leaves out who has left and had done nothing", 3, members(3, 1), "0", 2],
  ])("%s", (_, counted, listed, value, count) => {
    expect(countOf(counted, listed, value)).toBe(count);
  });
});
