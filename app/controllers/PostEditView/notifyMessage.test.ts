import { beforeEach, expect, it } from "vitest";
import { notifyMessage } from "./notifyMessage";

beforeEach(() => {
  const t = (_key: string, { smart_count }: { smart_count: number }) => `${smart_count} people`;
  globalThis.ZELTO = { ___: { t } } as never;
});

const room = { total_members: 9, members_subscribed_to_loop: 4 };
const questionBox = { ...room, request_loop: 1 as const };

it.each([
  ["normal", room, false, "may notify 4 people in this room"],
  ["normal", room, true, "may notify 4 people in this room + members you mentioned"],
  ["postPublished", room, false, "may notify 2 people in this room"],
  ["all", questionBox, true, "may notify all 9 people in this room"],
  ["silence", questionBox, true, "will not notify anyone in this room"],
  ["normal", questionBox, true, "may notify the owners of this room"],
  ["normal", {}, false, "may notify 0 people in this room"],
] as const)("%s in %o", (notice, place, hasMentions, text) =>
  expect(notifyMessage(notice, { room: place, subscribers: 2, hasMentions })).toBe(`This post ${text}`),
);
