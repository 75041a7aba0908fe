// @vitest-environment jsdom
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { setCookie } from "../y/session";
import { globalAjaxErrorHandler, markHandled } from "./requests";

const toast = vi.hoisted(() => vi.fn());
vi.mock("../y/feedback", () => ({ errorMsg: toast }));

describe("the headers of a request", () => {
  const open = vi.spyOn(XMLHttpRequest.prototype, "open");
  const set = vi.spyOn(XMLHttpRequest.prototype, "setRequestHeader");
  vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(() => {});

  beforeEach(() => {
    window.ZELTO = { appSettings: { trusted_plugin_servers: ["https://plugins.test"] } } as Zelto;
    setCookie("shared_key", "s");
    setCookie("session_key", "k");
    set.mockClear();
  });

  const headers = () => Object.fromEntries(set.mock.calls);

  it.each([
    ["/loops/12", true],
    ["loops", true],
    ["https://plugins.test/x", true],
    ["https://elsewhere.test/x", false],
    ["//elsewhere.test/x", false],
    ["/\\elsewhere.test/x", false],
  ])("to %s carry the keys: %s", (url, expected) => {
    jQuery.ajax({ url });
    expect(open).toHaveBeenCalled();
    expect(headers()).toMatchObject({ yv: "4" });
    expect("x-zelto-shared-key" in headers()).toBe(expected);
  });

  it("are those of the page's start when the request has a step of its own, and never reach others", () => {
    jQuery.ajaxSetup({ headers: { yv: "4", "x-zelto-shared-key": "old", "x-zelto-session-key": "old" } });
    jQuery.ajax({ url: "/x", beforeSend: () => {} });
    expect(headers()).toMatchObject({ "x-zelto-shared-key": "old" });
    set.mockClear();
    jQuery.ajax({ url: "https://elsewhere.test/x", beforeSend: () => {} });
    expect(headers()).not.toHaveProperty("x-zelto-shared-key");
  });
});

it("a request that nobody waits for any more is ended, and none of its steps runs", () => {
  const end = vi.spyOn(XMLHttpRequest.prototype, "abort");
  const step = vi.fn();
  const asking = new AbortController();
  jQuery.ajax({ url: "/x", signal: asking.signal, success: step, error: step, complete: step });
  asking.abort();
  expect([end.mock.calls.length, step.mock.calls.length]).toEqual([1, 0]);
});

describe("a failed request", () => {
  beforeEach(() => {
    toast.mockClear();
    window.ZELTO = { ___: { t: (key: string) => key } } as Zelto;
  });

  const said = () => toast.mock.lastCall && String(toast.mock.lastCall[0]);

  function fail(status: number, body?: unknown, url = "/x", error = "error") {
    const request = { status, responseText: JSON.stringify(body) } as JQuery.jqXHR;
    globalAjaxErrorHandler({}, request, { url }, error);
    return said();
  }

  const no = { errors: [{ message: "No", zelto_message: "way" }] };

  it.each([
    [405, undefined, "err_removed"],
    [429, undefined, "requests_throttled"],
    [400, no, "No - way"],
    [500, { errors: [{ message: "<b>" }] }, "<b>"],
  ])("with status %i and %o says %s", (status, body, text) => expect(fail(status, body)).toBe(text));

  it.each([undefined, "text", {}, { errors: true }, { errors: [] }, { errors: [null] }, { errors: [{}] }])(
    "says nothing about %o",
    (body) => expect(fail(400, body)).toBeUndefined(),
  );

  it("says nothing when somebody else does", () => {
    fail(400, no, "http://plain.test/x");
    fail(400, no, "/pulse");
    fail(0, no, "/x", "abort");
    const request = { status: 506 } as JQuery.jqXHR;
    markHandled(request);
    globalAjaxErrorHandler({}, request, { url: "/x" }, "error");
    expect(said()).toBeUndefined();
  });

  it("is tried again until the fifth time", () => {
    vi.useFakeTimers();
    history.replaceState({}, "", "/?retry=5");
    expect(fail(506)).toBeUndefined();
    history.replaceState({}, "", "/?retry=4");
    expect(fail(506)).toBe("There was an error. Retry (4 of 5)");
  });
});
