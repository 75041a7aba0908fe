// @vitest-environment jsdom
import type { Post } from "app/types/posts";
import { beforeEach, expect, it } from "vitest";
import { printsOf, valuesOf, withOthersValues, withPresentValues } from "./othersValues";
import type { PostSaveBody } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

const fields = [
  { field_id: 1, name: "body", type: "textarea", label: "Text", editable: 1 },
  { field_id: 2, name: "done", type: "dropdown", label: "Status", values: "Open,Running,Closed", editable: 1 },
  { field_id: 3, name: "assigned_to", type: "mention", label: "For", editable: 1 },
];

beforeEach(() => {
  const form = { get: () => fields, attributes: { fields } };
  window.ZELTO = { ___: { t: (key: string) => key }, forms: { get: () => form } } as unknown as Zelto;
});

const members = (ids: number[]) => ids.map((user_id) => ({ user_id, alias: `m${user_id}` }));

const task = (title: string, done: string, ids: number[], more: Partial<Post> = {}): Partial<Post> => ({
  ...{ post_id: 9, form_id: 4, loop_id: 1, folder_id: 101, title, ...more },
  content: {
    form: {
      body: { name: "body", value: "<p>Text</p>" },
      done: { name: "done", value: done },
      assigned_to: { name: "assigned_to", value: members(ids) },
    },
    tags: [],
    mentions: [],
    loop_mention: 0,
  } as Post["content"],
});

const found = () => printsOf(valuesOf(task("Chairs", "Open", [5, 7])), 4);
const typed = (changes: object) => ({ ...valuesOf(task("Chairs", "Open", [5, 7])), form_id: 4, ...changes });

it.each<[string, object, Partial<Post>, object]>([
  ["a status", { title: "New" }, task("Chairs", "Closed", [5, 7]), { title: "New", done: "Closed" }],
  ["a title", { done: "Running" }, task("Tables", "Closed", [5, 7]), { title: "Tables", done: "Running" }],
  [
    "assignees",
    { assigned_to: "users-7,users-12" },
    task("Chairs", "Open", [5, 7, 8]),
    {
      assigned_to: "users-7,users-8,users-12",
    },
  ],
  ["the folder", {}, task("Chairs", "Open", [5, 7], { folder_id: 102 }), { loop_id: 1, folder_id: 102 }],
  [
    "the folder, which the author changes too",
    { loop_id: 2, folder_id: 201 },
    task("Chairs", "Open", [5, 7], {
      folder_id: 102,
    }),
    { loop_id: 2, folder_id: 201 },
  ],
])("publishes what others have changed and the author has not touched: %s", (_, changes, present, expected) =>
  expect(withOthersValues(typed(changes) as PostSaveBody, found(), valuesOf(present))).toMatchObject(expected),
);

it("knows a text that nobody has touched by what its editor shows", () => {
  const post = task("How to use &lt;table&gt;", "Open", []);
  Object.assign(post.content?.form.body ?? {}, { value: "<ul>\n<li>one</li>\n<li>two</li>\n</ul>" });
  const shown = { ...valuesOf(post), form_id: 4 } as PostSaveBody;
  expect(wordsOfRecord({ ...post })).toBe(wordsOf(shown));
});

it("sends no list that the author has not sent, because only administrators see it", () => {
  const { assigned_to, ...seen } = typed({ title: "New" }) as Record<string, unknown>;
  const merged = withOthersValues(seen as PostSaveBody, found(), valuesOf(task("Chairs", "Open", [5, 7, 8])));
  expect(merged).toEqual(seen);
});

it("opens an edit that has waited with the status that the post has got meanwhile", () => {
  const { title = "", content } = task("New title", "Open", [5, 7]);
  const post = task("Chairs", "Closed", [5, 7], { draft: { title, content: content as Post["content"] } });
  const shown = withPresentValues(post, found());
  expect([shown.title, shown.content?.form.done?.value]).toEqual(["New title", "Closed"]);
  // An edit that was begun at another device stays as it is.
  expect(withPresentValues(post).content?.form.done?.value).toBe("Open");
});
