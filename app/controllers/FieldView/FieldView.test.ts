// @vitest-environment jsdom
import type { Field } from "app/types/forms";
import { beforeEach, expect, it } from "vitest";
import { FieldView } from ".";

let status: string;

beforeEach(() => {
  status = "visible";
  const userSettings = { user_id: 5, groups_allowed: "4", loops_admin_of: "" };
  window.ZELTO = {
    ___: { t: (key: string) => key },
    store: { getState: () => ({ userSettings }) },
    posts: { get: () => ({ get: () => status }) },
    loops: { loopsCanPostIn: () => [{ id: 3 }] },
  } as unknown as Zelto;
});

function view(field: Partial<Field> & Pick<Field, "type">, value: unknown, userId = 12): HTMLElement {
  const settings = { field_id: 7, name: "it", label: "It", ...field } as Field;
  const Viewer = FieldView[field.type];
  if (!Viewer) throw new Error(`Nothing shows ${field.type}`);
  const page = document.createElement("div");
  const model = ZELTO.posts.get(1);
  page.innerHTML = new Viewer({ settings, value, postId: 1, loopId: 2, userId, model }).getHTML();
  return page;
}

const texts = (page: HTMLElement) => (page.textContent ?? "").trim().replace(/\s+/g, " ");

it.each<[string, Partial<Field> & Pick<Field, "type">, unknown, string]>([
  ["the number 0", { type: "input_long" }, 0, "It -"],
  ["the text 0", { type: "input" }, "0", "It 0"],
  ["nothing without a label", { type: "input", label: "" }, "", ""],
  ["0 with a currency", { type: "input_long", options: { prefix: "$" } }, 0, "It $0"],
  [
    "a filter, then a currency",
    { type: "input_double", options: { filter: "commaNumber", prefix: "$" } },
    1234,
    "It $1,234",
  ],
  ["a filter that is none of the text functions", { type: "input", options: { filter: "reload" } }, "x", "It x"],
  ["a value that stands for its key", { type: "input", values: { one: 1, two: 2 } as never }, "2", "It two"],
  ["a missing amount", { type: "input_double", options: { filter: "commaNumber" } }, null, "It -"],
  ["a ticked box", { type: "checkbox" }, 1, "It"],
  ["another box", { type: "checkbox" }, 0, ""],
  ["a day", { type: "date" }, Date.UTC(2021, 8, 5) / 1000, "It Sept 5, 2021"],
  ["an encoded choice", { type: "dropdown" }, "In%20work\\", "It In work"],
  ["no people", { type: "mention" }, [], "It -"],
  ["four people", { type: "mention" }, [1, 2, 3, 4].map((user_id) => ({ user_id, alias: "a" })), "It @a @a @a @a"],
  [
    "a room where the member can post",
    { type: "contact" },
    { type: "loop", id: 3, button_label: "<i>Ask" },
    "It <i>Ask",
  ],
  ["another room", { type: "contact" }, { type: "loop", id: 4, button_label: "Ask" }, "It"],
])("%s reads", (_, field, value, text) => expect(texts(view(field, value))).toBe(text));

it("nothing in a value runs, whatever its type", () => {
  const attack = "<img src=x onerror=alert(1)>";
  for (const value of [attack, [attack], { toString: () => attack }]) {
    expect(view({ type: "input" }, value).querySelector("[onerror]")).toBeNull();
  }
});

it("labels may hold markup, and nothing that runs", () => {
  const page = view({ type: "label", label: "<b>Mind</b><img src=x onerror=alert(1)>" }, "1");
  expect(page.querySelector("b")?.textContent).toBe("Mind");
  expect(page.querySelector("[onerror]")).toBeNull();
});

it("a choice is set on the page by those who may change the post, until it is archived", () => {
  const field = { type: "dropdown", values: ",Open,In%20Review", options: { allowInlineEditingBlocks: 1 } } as const;
  const choices = (author: number) =>
    [...view(field, "Open", author).querySelectorAll<HTMLElement>(".dropdownInlineEdit")].map(
      ({ dataset }) => dataset.value,
    );
  expect(choices(5)).toEqual(["In Review"]);
  expect(view(field, "On hold", 5).querySelector(".pvCur")?.textContent).toBe("On hold");
  expect(choices(12)).toEqual([]);
  status = "archived";
  expect(choices(5)).toEqual([]);
});
