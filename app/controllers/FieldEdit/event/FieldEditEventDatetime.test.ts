// @vitest-environment jsdom
import type { Field } from "app/types/forms";
import type { EventTimes } from "app/types/posts";
import { beforeEach, expect, it, vi } from "vitest";
import { FieldEdit } from "..";
import type { FieldEditBase } from "../FieldEditBase";

let fields: Partial<Field>[];
const state = { editing: false, publishing: undefined as unknown, markDirty: vi.fn() };

beforeEach(() => {
  fields = [{ type: "viewer_input" }];
  Object.assign(state, { editing: false, publishing: undefined });
  const forms = { get: () => ({ get: () => fields }) };
  window.ZELTO = { ___: { t: (key: string) => key }, forms, postEditView: state } as unknown as Zelto;
});

const seconds = (text: string) => String(new Date(text).getTime() / 1000);
const evening = { start_datetime: seconds("2026-03-05T18:00"), end_datetime: seconds("2026-03-05T21:00") };

function edit(fieldVal: unknown) {
  const settings = { field_id: 7, name: "when", type: "event_datetime", label: "When" } as Field;
  const Editor = FieldEdit.event_datetime;
  if (!Editor) throw new Error("Nothing edits events");
  return new Editor({ settings, fieldVal }).render();
}

const sent = (editor: FieldEditBase): EventTimes => JSON.parse(String(editor.val()));

it("an event is sent as it is stored, whether it came as a record or as text", () => {
  const event = { reminders: ["5", 90, "5"], ...evening, lockout: true, allDayChecked: false };
  const expected = { ...event, reminders: ["5", 90], creator_timezone: expect.any(String) };
  expect(sent(edit(event))).toEqual(expected);
  expect(sent(edit(JSON.stringify(event)))).toEqual(expected);
});

it("a reminder that is touched counts whole hours", () => {
  const editor = edit({ ...evening, reminders: [90] });
  expect(editor.$(".customReminderSelect").val()).toBe("1");
  editor.$(".customReminderSelect").val("3").trigger("input");
  expect(sent(editor).reminders).toEqual([180]);
});

it("only a new post where readers answer starts with a reminder", () => {
  const rows = () => edit(evening).$(".remindSelectWrapper").length;
  expect(rows()).toBe(1);
  state.editing = true;
  expect(rows()).toBe(0);
  state.editing = false;
  fields.length = 0;
  expect(rows()).toBe(0);
  expect(sent(edit(evening))).toMatchObject({ reminders: [], lockout: false });
});

it("whole days last from their first second to their last", () => {
  const editor = edit(evening);
  editor.$(".allDay").prop("checked", true).trigger("change");
  expect(state.markDirty).toHaveBeenCalled();
  const whole = { start_datetime: seconds("2026-03-05T00:00:01"), end_datetime: seconds("2026-03-05T23:59:59") };
  expect(sent(editor)).toMatchObject(whole);
});

it.each(["soon", "5:00 PM"])("an end at %s leaves the stored event alone until the post is published", (end) => {
  const editor = edit(evening);
  editor.$(".endTime").val(end).trigger("change");
  expect(editor.$(".endTime").val()).toBe(end);
  expect(editor.passRequired()).toBe(false);
  expect(editor.val()).toBeUndefined();
  state.publishing = new AbortController();
  expect(editor.val()).toBe(false);
});
