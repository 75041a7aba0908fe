// @vitest-environment jsdom
import { ServiceError } from "app/_helpers/ServiceError";
import { beforeEach, expect, it, vi } from "vitest";
import { deliverKept } from "./keptPosts";

const asked: string[] = [];
let posts: object[] | undefined;
vi.mock("app/_helpers/request", () => ({
  requestOrThrow: async (path: string, { method = "GET", body = "{}" } = {}) => {
    const { status, title } = JSON.parse(body);
    asked.push([method, path, status, title].filter(Boolean).join(" "));
    if (method !== "GET") return { post_id: 10 };
    if (!posts) throw new ServiceError("Gone", 405);
    return { t: Date.now() / 1000, posts };
  },
}));

const stored = (title: string, status = "draft") => ({
  ...{ post_id: 9, user_id: 5, form_id: 1, title, status },
  unix_created_timestamp: Math.round(Date.now() / 1000),
  content: { form: { body: { name: "body", value: "<p>text</p>" } } },
});

const body = (title: string, status = "draft") => ({ form_id: 1, title, status, body: "text" });
const lost = (title: string) => ({ address: "/posts", body: body(title), asked: Date.now() });

beforeEach(() => {
  asked.length = 0;
  const fields = [{ name: "body", type: "textarea" }];
  window.ZELTO = {
    store: { getState: () => ({ userSettings: { user_id: 5 } }) },
    forms: { get: () => ({ get: () => fields }) },
  } as unknown as Zelto;
});

it.each<[string, object, object[] | undefined, string | undefined, number | undefined]>([
  ["a new post", {}, [], "POST /posts draft New", 10],
  ["a draft", { id: 9, sent: ["Old\ntext"] }, [stored("Old")], "PATCH /posts/9 draft New", 9],
  ["an edit", { id: 9, sent: ["Old\ntext"] }, [stored("Old", "edit_draft")], "PATCH /posts/9 edit_draft New", 9],
  [
    "a draft that has gone on elsewhere",
    { id: 9, sent: ["Old\ntext"] },
    [stored("Newer")],
    "POST /posts draft New",
    10,
  ],
  ["a draft that was deleted", { id: 9 }, undefined, "POST /posts draft New", 10],
  ["a post whose answer was lost", { lost: lost("Old") }, [stored("Old")], "PATCH /posts/9 draft New", 9],
  [
    "a post that was never made",
    { lost: { ...lost("Old"), hasFailed: true } },
    [stored("Other")],
    "POST /posts draft New",
    10,
  ],
  [
    "what was published after all",
    { id: 9, body: body("New", "visible") },
    [stored("New", "visible")],
    undefined,
    undefined,
  ],
])("%s that the last page left", async (_, known, answer, sent, id) => {
  posts = answer;
  const kept = { address: "/posts", body: body("New"), isOpen: true, sent: [], ...known };
  sessionStorage.setItem("unsent_posts_5", JSON.stringify({ one: kept }));
  expect(await deliverKept()).toBe(id);
  expect(asked.find((line) => !line.startsWith("GET"))).toBe(sent);
  expect(sessionStorage.getItem("unsent_posts_5")).toBe("{}");
});

it("waits for a post that the service may still be making, and leaves what is written meanwhile", async () => {
  const written = { address: "/posts", body: body("New", "visible"), sent: [], isOpen: true };
  const lost = { address: "/posts", body: body("New", "visible"), asked: Date.now() };
  sessionStorage.setItem("unsent_posts_5", JSON.stringify({ one: { ...written, lost }, two: written }));
  posts = [];
  await expect(deliverKept(["one"])).rejects.toThrow();
  posts = [stored("New", "visible")];
  expect(await deliverKept(["one"])).toBeUndefined();
  expect(asked.filter((line) => !line.startsWith("GET"))).toEqual([]);
  expect(sessionStorage.getItem("unsent_posts_5")).toBe(JSON.stringify({ two: written }));
});
