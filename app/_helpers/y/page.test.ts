// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from "vitest";
import { id } from "./feedback";
import * as page from "./page";
import { flags } from "./platform";

const element = (name: string) => id(name) as HTMLElement;

describe("the box to scroll around a field", () => {
  // The cases change the field's position, so each one starts from fresh markup.
  beforeEach(() => {
    document.body.innerHTML = `
      <div id="outer" style="overflow: auto; position: relative">
        <div id="editor" class="fr-box" style="overflow: auto; position: static">
          <div id="clipped" style="overflow: hidden; position: static"><input id="field"></div>
        </div>
      </div>`;
  });

  // In the first row hidden overflow does not count and the "fr-" class rules out the editor, so
  // the search reaches `outer` with the editor as the last box passed. In the second, `clipped`
  // matches at once and no box was passed. In the third, both static boxes are skipped without
  // being remembered.
  it.each([
    ["static", false, "outer", "editor"],
    ["static", true, "clipped", undefined],
    // A box that is not positioned does not hold an absolute field.
    ["absolute", true, "outer", undefined],
  ])("of a field positioned %s (hidden overflow counts: %s) is %s", (position, countHidden, parent, lastParent) => {
    element("field").style.position = position;
    expect(page.getScrollParents(element("field"), countHidden)).toEqual({
      parent: element(parent),
      lastParent: lastParent ? element(lastParent) : null,
    });
  });

  // The search starts at the parent, so the overflow of `outer` itself does not count. For a fixed
  // field it does not start at all. Both give the bare body, not a record with `parent`.
  it("is the page when nothing scrolls", () => {
    expect(page.getScrollParents(element("outer"))).toBe(document.body);
    element("field").style.position = "fixed";
    expect(page.getScrollParents(element("field"))).toBe(document.body);
  });
});

it("fades out in ten steps, or at once what was never faded in", () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<p id="note"></p>';
  const note = element("note");
  const done = vi.fn();
  page.unfade(note);
  page.fadeOut(note, 2000, done);
  // The first step is taken at once and five more follow, 200 ms apart: 1 less six tenths is 0.4.
  vi.advanceTimersByTime(1000);
  expect(Number(note.style.opacity)).toBeCloseTo(0.4);
  vi.advanceTimersByTime(1000);
  expect([note.style.visibility, done.mock.calls.length]).toEqual(["hidden", 1]);
  // Without an inline opacity the number read is 0, so the element is hidden and `done` runs
  // before `fadeOut` returns.
  note.removeAttribute("style");
  page.fadeOut(note, 2000, done);
  expect([note.style.visibility, done.mock.calls.length]).toEqual(["hidden", 2]);
  vi.useRealTimers();
});

it("redraws an element in a copy of it, in the phone app in itself", () => {
  document.body.innerHTML = '<div id="box" class="old" data-id="5"><b>old</b></div>';
  const old = element("box");
  // The old element leaves the page, so callers must go on with the one returned. The copy keeps
  // `id` and `data-id`, but its class is replaced.
  const copy = page.replaceHtml(old, "<i>new</i>", "fresh");
  expect(document.body.innerHTML).toBe('<div id="box" class="fresh" data-id="5"><i>new</i></div>');
  expect([copy, old.isConnected]).toEqual([element("box"), false]);
  // The flags are one object shared with `page`, so the value is set back at the end.
  flags.isNative = true;
  expect(page.replaceHtml(copy, "")).toBe(copy);
  expect(copy.className).toBe("");
  flags.isNative = false;
});

it("downloads through the desktop app where there is one", () => {
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  const send = vi.fn();
  window.desktopShellChannel = { send, on: vi.fn() };
  page.downloadFile("https://acme.test/a.pdf");
  expect(open.mock.calls).toEqual([["https://acme.test/a.pdf", "_blank", "noopener"]]);
  vi.spyOn(navigator, "userAgent", "get").mockReturnValue("electron Electron/30");
  page.downloadFile("https://acme.test/a.pdf");
  // A script address is not sent on, which is why both counts below stay at one.
  page.downloadFile("javascript:alert(1)");
  expect(open).toHaveBeenCalledTimes(1);
  expect(send.mock.calls).toEqual([["download-btn", { url: "https://acme.test/a.pdf" }]]);
});

it("sizes the panes beside the menu", () => {
  document.body.innerHTML = '<div id="navWrapper"></div><div id="mainPanel"></div><div id="widePluginView"></div>';
  const widths = { navWrapper: 280, mainPanel: 967 };
  // jsdom does no layout and reports every width as 0, so the two widths are defined by hand.
  for (const [name, value] of Object.entries(widths)) Object.defineProperty(element(name), "offsetWidth", { value });
  const pane = element("widePluginView");
  const width = (change: () => void) => {
    change();
    return pane.style.width;
  };
  // The window of jsdom is 1024 wide, and 1024 less the menu's 280 is 744. Without a pinned menu
  // the pane takes the panel's 967.
  expect(width(() => page.correctPluginFrameWidth(1))).toBe("744px");
  expect(width(() => page.correctPluginFrameWidth(0))).toBe("967px");
  expect(width(() => page.fixRightPaneWidth("#widePluginView"))).toBe("100%");
  // An inline opacity of "1" is how `fixRightPaneWidth` tells that the panel is shown.
  element("mainPanel").style.opacity = "1";
  expect(width(() => page.fixRightPaneWidth("#widePluginView"))).toBe("744px");
});
