// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";

/** A browser window with its own storage, and with the modules of its own page. */
class TestWindow {
  /**
   * This window's sessionStorage while another one is open. localStorage is not swapped, so all
   * windows of a test share it.
   */
  private stored: Record<string, string> = {};

  /**
   * Loads the module anew, as a fresh page would, so nothing can survive in its variables. Storage
   * has to be filled before that, and only words beginning with "alone" pass the test's condition.
   */
  private async open(member: number) {
    sessionStorage.clear();
    for (const [name, value] of Object.entries(this.stored)) sessionStorage.setItem(name, value);
    vi.resetModules();
    const { keptWords } = await import("./keptWords");
    window.ZELTO = { store: { getState: () => ({ userSettings: { user_id: member } }) } } as unknown as Zelto;
    return keptWords<string>("test", (words) => words.startsWith("alone"));
  }

  /**
   * The copy is taken after run, so it includes what was stored while the page was leaving.
   * Calling page twice on one TestWindow acts as a reload; a new TestWindow starts with empty
   * session storage.
   */
  async page(member: number, run: (words: Awaited<ReturnType<TestWindow["open"]>>) => void) {
    run(await this.open(member));
    this.stored = { ...sessionStorage };
  }
}

const leave = () => window.dispatchEvent(new PageTransitionEvent("pagehide", { persisted: false }));

beforeEach(() => {
  localStorage.clear();
  // Each test begins with just these two entries; the sign-out test wipes them with the rest.
  Object.assign(localStorage, { shared_key: "a", session_key: "b" });
});

it("gives the words of a closed window to the next one of the same member", async () => {
  await new TestWindow().page(5, (words) => {
    words.keep("1", "alone");
    words.keep("2", "on its way");
    leave();
    // Words changed after pagehide must still reach the next window, which is why "alone at last"
    // is expected below and not "alone".
    words.keep("1", "alone at last");
  });
  await new TestWindow().page(6, (words) => expect(words.takeLeft()).toEqual({}));
  await new TestWindow().page(5, (words) => {
    // "on its way" fails the condition, so it is not handed on. Asking for "2" must also leave the
    // words of "1" in place for the next call.
    expect(words.takeLeft("2")).toEqual({});
    expect(words.takeLeft("1")).toEqual({ 1: "alone at last" });
    expect(words.all()).toEqual({ 1: "alone at last" });
  });
  await new TestWindow().page(5, (words) => expect(words.takeLeft()).toEqual({}));
});

it("takes its words back when the page stays after all", async () => {
  vi.useFakeTimers();
  await new TestWindow().page(5, (words) => {
    words.keep("1", "alone");
    window.dispatchEvent(new Event("beforeunload"));
    // Once beforeunload has run, the words are in localStorage alone, in a list under their name.
    expect([words.all(), localStorage.getItem("test_5")]).toEqual([{}, '{"1":["alone"]}']);
    // Another window is closed meanwhile, with words of its own.
    localStorage.setItem("test_5", '{"1":["alone too","alone"]}');
    vi.runAllTimers();
    // Only this window's own "alone" leaves the shared list; the other window's text stays for
    // whoever takes it.
    expect([words.all(), localStorage.getItem("test_5")]).toEqual([{ 1: "alone" }, '{"1":["alone too"]}']);
  });
  vi.useRealTimers();
});

it("keeps the words of several windows apart", async () => {
  for (const text of ["alone 1", "alone 2"]) {
    await new TestWindow().page(5, (words) => {
      words.keep("box", text);
      leave();
    });
  }
  const next = new TestWindow();
  await next.page(5, (words) => {
    // Both texts wait under the name "box", and the later one comes first. The next call gives
    // nothing until keep without a text has emptied the box; then "alone 1" follows.
    expect(words.takeLeft()).toEqual({ box: "alone 2" });
    expect(words.takeLeft()).toEqual({});
    words.keep("box");
    expect(words.takeLeft()).toEqual({ box: "alone 1" });
  });
});

it.each(["null", "[", '"a"', '{"1":null}', '{"1":"alone"}'])(
  "counts %s, left by somebody else, as nothing",
  async (text) => {
    await new TestWindow().page(5, (words) => {
      localStorage.setItem("test_5", text);
      expect(words.takeLeft()).toEqual({});
      // The last row becomes {"1":""} here, the others stay as they are. Neither storage may stop
      // new words from being kept and handed on.
      sessionStorage.setItem("test_5", text.replace("alone", ""));
      words.keep("2", "alone");
      leave();
    });
    await new TestWindow().page(5, (words) => expect(words.takeLeft("2")).toEqual({ 2: "alone" }));
  },
);

it("leaves nothing on the device of somebody who has signed out", async () => {
  const signedOut = new TestWindow();
  await signedOut.page(5, (words) => {
    words.keep("1", "alone");
    // The storage is emptied before the page leaves, so leaving must not write the words back. The
    // same window still finds them in its session storage afterwards.
    localStorage.clear();
    leave();
    expect(localStorage).toHaveLength(0);
  });
  await signedOut.page(5, (words) => expect(words.all()).toEqual({ 1: "alone" }));
});
