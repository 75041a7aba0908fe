// @vitest-environment jsdom
import type { Field } from "app/types/forms";
import dayjs from "dayjs";
import { beforeEach, expect, it, vi } from "vitest";
import { FieldEdit } from ".";

const markDirty = vi.fn();

beforeEach(() => {
  const t = (key: string) => key;
  window.ZELTO = { ___: { t }, postEditView: { markDirty } } as unknown as Zelto;
  markDirty.mockClear();
});

function edit(field: Partial<Field> & Pick<Field, "type">, fieldVal: unknown = "") {
  const settings = { field_id: 7, name: "it", label: "It", required: 0, editable: 1, ...field } as Field;
  const Editor = FieldEdit[field.type];
  if (!Editor) throw new Error(`Nothing edits ${field.type}`);
  return new Editor({ settings, fieldVal }).render();
}

const midnight = dayjs("2026-03-05").unix();
const midnightInTokyo = Date.UTC(2026, 2, 4, 15) / 1000;
const attendees = {
  type: "viewer_input",
  options: { max_responses: "creator_defined", require_approval: 1 },
} as const;
const state = { type: "dropdown", values: "In%20work,Done" } as const;

it.each<[string, Partial<Field> & Pick<Field, "type">, unknown, unknown]>([
  ["a text with markup", { type: "input" }, 'a "b" <i> &amp;', 'a "b" <i> &'],
  ["a number", { type: "input_long" }, 0, "0"],
  ["no number", { type: "input_double" }, "", ""],
  ["a ticked box", { type: "checkbox" }, "1", 1],
  ["a box without a value", { type: "checkbox" }, "", 0],
  ["a text between the fields", { type: "label" }, "x", undefined],
  ["a day", { type: "date" }, midnightInTokyo, String(midnight)],
  ["no day", { type: "date" }, "", false],
  ["a choice that was stored encoded", state, "In%20work\\", "In work"],
  ["a choice that the form has lost", state, "Gone", "Gone"],
  ["a lost choice beside a blank one", { ...state, options: { blankOption: true } }, "Gone", "Gone"],
  ["a choice that a task list has written large", state, "DONE", "Done"],
  ["a default", { ...state, options: { default_value: "Done" } }, "", "Done"],
  ["the blank choice before the default", { ...state, options: { blankOption: true, default_value: "Done" } }, "", ""],
  ["a limit of answers", attendees, { max_responses: "15.5" }, { max_responses: "15", require_approval: 1 }],
  ["answers without a limit", attendees, { require_approval: 0 }, { require_approval: 0 }],
  ["a contact that is none", { type: "contact" }, "Ask Ann", ""],
  ["answers that the form has settled", { type: "viewer_input" }, { max_responses: "15" }, {}],
])("%s is sent as it is to be kept", (_, field, stored, sent) => expect(edit(field, stored).val()).toEqual(sent));

it("a value is an input's text, and never markup of the page", () => {
  const editor = edit({ type: "input", label: "<b>It</b>" }, '"><img src=x onerror=alert(1)>');
  expect(editor.$("img, b")).toHaveLength(0);
  expect(editor.$("input").val()).toBe('"><img src=x onerror=alert(1)>');
});

it("a field that may only be read is locked, and sent back as it is", () => {
  const editor = edit({ type: "input", editable: "0" }, "A 17");
  expect(editor.$("input").prop("disabled")).toBe(true);
  expect(editor.val()).toBe("A 17");
});

it("a change is told, and a required field wants a value", () => {
  const editor = edit({ type: "input", required: 1 });
  expect(editor.$(".required")).toHaveLength(1);
  expect(editor.passRequired()).toBe(false);
  editor.$("input").val("x").trigger("change");
  expect(markDirty).toHaveBeenCalledOnce();
  expect(editor.passRequired()).toBe(true);
});

it("a typed day shows as it was understood, and what names none is neither lost nor published", () => {
  const editor = edit({ type: "date" });
  const type = (text: string) => editor.$("input").val(text).trigger("change");
  expect(editor.isNeeded).toBe(false);
  type("31.12.2026");
  expect(editor.$("input").val()).toBe("31 December, 2026");
  type("end of the year");
  expect(editor.$("input").val()).toBe("end of the year");
  expect(editor.$("[aria-invalid]")).toHaveLength(1);
  expect([editor.isNeeded, editor.passRequired()]).toEqual([true, false]);
  type("");
  expect(editor.$("[aria-invalid]")).toHaveLength(0);
  expect(editor.isNeeded).toBe(false);
});
