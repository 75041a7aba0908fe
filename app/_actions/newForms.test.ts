// @vitest-environment jsdom
import "app/_helpers/DomLibrarySetup/requests";
import { Forms } from "app/_collections/Forms";
import jQuery from "jquery";
import { beforeEach, expect, it, vi } from "vitest";
import "./newForms";

type Done = (status: number, text: string, answers: { text: string }) => void;

/** The requests that wait for an answer, by address. */
const waiting = new Map<string, Done>();
const answer = (address: string, content: object, status = 200) => {
  const done = waiting.get(address);
  waiting.delete(address);
  done?.(status, "", { text: JSON.stringify(content) });
};

jQuery.ajaxTransport("+*", ({ url = "" }) => ({
  send: (_headers, done) => void waiting.set(url, done as Done),
  abort: () => {},
}));

const dispatch = vi.fn();
const field = (name: string) => ({ name });

beforeEach(() => {
  waiting.clear();
  const forms = { forms: [{ form_id: 1, name: "Discussion" }], view: "edit" };
  window.ZELTO = { store: { getState: () => ({ forms }), dispatch } } as unknown as Zelto;
  ZELTO.forms = new Forms();
  ZELTO.forms.reset([{ form_id: 1, fields: [field("body")] }]);
});

/** Asks for something, and returns the steps that its caller has heard of. */
function ask(content: object, signal?: AbortSignal): string[] {
  const steps: string[] = [];
  const note = (step: string) => () => void steps.push(step);
  jQuery.ajax({ url: "/asked", success: note("success"), complete: note("complete"), ...(signal && { signal }) });
  answer("/asked", content);
  return steps;
}

const post = (form_id: number, ...names: string[]) => ({
  posts: [{ form_id, content: { form: Object.fromEntries(names.map((name) => [name, field(name)])) } }],
});
const heard = ["success", "complete"];

it("keeps an answer until its forms are there, for both kinds of screens", async () => {
  expect(ask(post(1, "body"))).toEqual(heard);
  const steps = ask({ loops: [{ loop_id: 9, folders: [{ form_id: 2 }] }] });
  expect(steps).toEqual([]);
  answer("/forms/2", { t: 1, forms: [{ form_id: 2, name: "Task", fields: [] }] });
  await vi.waitFor(() => expect(steps).toEqual(heard));
  expect(ZELTO.forms.get(2)?.get("name")).toBe("Task");
  const { updates } = dispatch.mock.lastCall?.[0] ?? {};
  expect(updates).toMatchObject({ view: "edit", forms: [{ name: "Discussion" }, { name: "Task" }] });
});

it("asks once for a field that the form has lost, and again after a failure", async () => {
  for (const [status, asksAgain] of [
    [500, true],
    [200, false],
  ] as const) {
    const steps = ask(post(1, "body", "lost"));
    answer("/forms/1", { t: 1, forms: [{ form_id: 1, fields: [field("body")] }] }, status);
    await vi.waitFor(() => expect(steps).toEqual(heard));
    ask(post(1, "lost"));
    expect(waiting.has("/forms/1")).toBe(asksAgain);
    waiting.clear();
  }
});

it("does not go on for a member who has left meanwhile", async () => {
  const visit = new AbortController();
  const steps = ask(post(3), visit.signal);
  visit.abort();
  answer("/forms/3", {}, 405);
  await new Promise((resolve) => setTimeout(resolve));
  expect(steps).toEqual([]);
});
