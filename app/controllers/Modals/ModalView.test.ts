// @vitest-environment jsdom
import { html } from "app/_helpers/html";
import jQuery from "jquery";
import { beforeEach, expect, it, vi } from "vitest";
import { ModalView } from "./ModalView";

const id = (name: string) => document.getElementById(name) as HTMLElement;

// ModalView looks up these elements by id when it is constructed, so the page must be rebuilt
// before each test creates a dialog.
beforeEach(() => {
  document.body.innerHTML = `<button id="opener"></button><div id="modalViewGen" tabindex="-1"><div id="modalViewGenContainer">
    <div id="modalViewGenBody"><div id="modalViewGenContent"></div></div></div></div>`;
});

it("a dialog that replaces another one has its own size", () => {
  const dialog = new ModalView();
  dialog.open("<b>Tall</b>", "600px", true);
  expect([id("modalViewGenBody").style.width, id("modalViewGenContainer").style.minHeight]).toEqual(["600px", "100%"]);
  // The first dialog is not closed before this one. Both instances work on the same element, so
  // `open` must write width and minimum height each time, or the 600px and 100% of the first would
  // remain.
  new ModalView().open(html`<i>${"<b>"}</i>`);
  // Only the inserted value is escaped; the markup around it stays markup.
  expect(id("modalViewGenContent").innerHTML).toBe("<i>&lt;b&gt;</i>");
  expect(id("modalViewGen").className).toBe("opened");
  expect([id("modalViewGenBody").style.width, id("modalViewGenContainer").style.minHeight]).toEqual(["400px", ""]);
});

it("Escape closes the dialog and gives the keyboard back", () => {
  id("opener").focus();
  const dialog = new ModalView();
  dialog.open("<button>First</button>");
  // The element still has the class "opened", so the way back stored by the first call is kept.
  // Otherwise the focus would go to the button "First", which no longer exists.
  dialog.open("<button>Second</button>");
  id("modalViewGen").dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
  expect(id("modalViewGen").className).toBe("");
  expect(document.activeElement).toBe(id("opener"));
});

it("dialogs of plug-ins inherit the handlers of their base classes, and can replace them", () => {
  const heard: string[] = [];
  const hear = (name: string) => () => heard.push(name);
  const Parent = ModalView.extend({ events: { "tap .one": hear("parent one"), "tap .two": hear("parent two") } });
  const own = vi.fn(function (this: ModalView, options: object) {
    // An own `initialize` must call the one of the base, which sets `body`; `open` writes its
    // markup there.
    ModalView.prototype.initialize.call(this, options);
    heard.push(`started with ${Object.keys(options)}`);
  });
  const Child = Parent.extend({ events: { "tap .two": "answer" }, answer: hear("child two"), initialize: own });
  const Grandchild = Child.extend({}, { kind: "grandchild" });
  const dialog = new Grandchild({ className: "x" });
  dialog.open('<i class="one"></i><i class="two"></i>');
  jQuery(".one, .two").trigger("tap");
  // The constructor adds `el` after the given options, hence "className,el". "parent two" is
  // missing because the child has a handler for the same event and selector, while "tap .one" is
  // inherited.
  expect(heard).toEqual(["started with className,el", "parent one", "child two"]);
  expect(dialog).toBeInstanceOf(ModalView);
  expect(Grandchild).toHaveProperty("kind", "grandchild");
});
