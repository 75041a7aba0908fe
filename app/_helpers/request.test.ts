// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from "vitest";
import { request, requestOrThrow } from "./request";
import { setCookie } from "./y/session";

const sent = vi.fn<typeof fetch>();

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  window.ZELTO = { ___: { t: (key: string) => key, locale: () => "en" } } as unknown as Zelto;
  vi.stubGlobal("fetch", sent);
  // `mockReset` also drops the calls and the queued answers of the test before, so `lastCall` is
  // this test's own.
  sent.mockReset().mockImplementation(async () => Response.json({}));
  setCookie("shared_key", "s");
  setCookie("session_key", "k");
});

/**
 * Builds a new response for each call, because a body can be read only once.
 */
const answers = (status: number, body: unknown) => sent.mockImplementation(async () => Response.json(body, { status }));
const keysSent = () => "x-zelto-shared-key" in (sent.mock.lastCall?.[1]?.headers ?? {});

describe("request", () => {
  it("puts the main domain in front of a path and lets the caller's headers replace all others", async () => {
    await request("/a.json");
    expect(sent.mock.lastCall?.[0]).toBe(`${location.origin}/a.json`);
    expect(sent.mock.lastCall?.[1]?.headers).toMatchObject({ yv: "4", "x-brevanta-native": "yes" });
    // `send` spreads the options after its own headers, so the given object takes the place of the
    // whole set instead of being merged.
    await request("/a.json", { headers: { only: "this" } });
    expect(sent.mock.lastCall?.[1]?.headers).toEqual({ only: "this" });
  });

  // The host counts, not the path: `/core` is trusted, and `/path` there gets the keys too. The
  // last address begins with the page's own origin as text but has another host.
  it.each([
    ["/path", true],
    ["HTTP://LOCALHOST:3000/path", true],
    ["https://plugins.test/path", true],
    ["https://elsewhere.test/path", false],
    ["https://localhost:3000.elsewhere.test/path", false],
  ])("sends the keys to %s: %s", async (address, expected) => {
    ZELTO.appSettings = { trusted_plugin_servers: ["https://plugins.test/core"] };
    await request(address);
    expect(keysSent()).toBe(expected);
  });

  it("resolves with what a failed request says", async () => {
    answers(500, { error: "broken" });
    await expect(request("/a")).resolves.toEqual({ error: "broken" });
  });
});

describe("requestOrThrow", () => {
  it.each([
    [200, {}],
    [200, { error: "", errors: [] }],
    [201, { post_id: 9 }],
  ])("takes %i %j as done", async (status, body) => {
    answers(status, body);
    await expect(requestOrThrow("/a")).resolves.toEqual(body);
  });

  // `errors: true` refuses but holds no words, and `file_error` is not looked at, so the status
  // alone refuses there; both get the general message. For 405 `authHandler` throws, and
  // `requestOrThrow` puts its own error with the body in its place.
  it.each([
    [200, { error: "Full" }, "Full"],
    [200, { errors: [{ message: "m", zelto_message: "Not allowed" }] }, "Not allowed"],
    [200, { errors: true }, "encountered_error"],
    [400, { file_error: "too big" }, "encountered_error"],
    [405, { error: "Gone" }, "Gone"],
  ])("takes %i %j as refused", async (status, body, message) => {
    answers(status, body);
    await expect(requestOrThrow("/a")).rejects.toMatchObject({ name: "ServiceError", status, body, message });
  });

  // Neither page is JSON. With 502 the failed reading is dropped and the status refuses; with 200
  // the reading's own error is passed on.
  it.each([
    [502, "<h1>Oops</h1>", { status: 502, message: "encountered_error" }],
    // A network in between, such as a hotel's, wants its own sign-in first.
    [200, "<h1>Welcome to our hotel</h1>", { status: 200, message: "encountered_error" }],
  ])("takes a page with status %i as a failure", async (status, page, failure) => {
    sent.mockImplementation(async () => new Response(page, { status }));
    await expect(requestOrThrow("/a")).rejects.toMatchObject(failure);
  });

  it("takes an answer without a word as done", async () => {
    sent.mockImplementation(async () => new Response(""));
    await expect(requestOrThrow("/a")).resolves.toBeUndefined();
  });

  it("tells a lost connection from a question that nobody asks any more", async () => {
    // Here `fetch` succeeds and the body breaks off while it is read; below, `fetch` itself fails.
    const cutOff = new ReadableStream({ start: (answer) => answer.error(new TypeError("network error")) });
    sent.mockResolvedValueOnce(new Response(cutOff));
    await expect(requestOrThrow("/a")).rejects.toMatchObject({ status: 0, message: "weak_network_signal" });
    sent.mockRejectedValue(new TypeError("Failed to fetch"));
    await expect(requestOrThrow("/a")).rejects.toMatchObject({ status: 0, message: "weak_network_signal" });
    // `fetch` still rejects with the TypeError, but `reached` asks the signal first and throws its
    // reason.
    await expect(requestOrThrow("/a", { signal: AbortSignal.abort() })).rejects.toMatchObject({ name: "AbortError" });
  });
});
