// @vitest-environment jsdom
import { expect, it } from "vitest";
import { html } from "./html";
import { registerTemplates, render, renderKind } from "./render";

registerTemplates({
  eventRow: "event {{ title }}",
  defaultRow: "any {{ title }}",
  taskRow: "task {{ title }}",
});
// `ticketRow` exists only in the page and `taskRow` in both places, so the cases below show which
// source wins.
document.body.innerHTML =
  '<script type="text/template" id="ticketRow">own ticket <%= title %></script><script type="text/template" id="taskRow">own task {{ title }}</script>';

it.each([
  ["event", "event &lt;b&gt;"],
  ["event_vo", "event &lt;b&gt;"],
  ["post", "any &lt;b&gt;"],
  // The page's own templates come first, and may insert text as it is.
  ["task", "own task &lt;b&gt;"],
  ["ticket_x", "own ticket <b>"],
])("draws a row of the kind %s as %s", (kind, expected) =>
  expect(renderKind(kind, "Row", { title: "<b>" })).toBe(expected),
);

// No template is named `postCell`, so `renderKind` falls back to `render` with `defaultCell`,
// which asks the page before the registered templates.
it("draws all kinds by the page's own default", () => {
  registerTemplates({ defaultCell: "any" });
  document.body.insertAdjacentHTML("beforeend", '<script type="text/template" id="defaultCell">own</script>');
  expect(renderKind("post", "Cell", {})).toBe("own");
});

it("leaves markup as it is", () =>
  expect(render("taskRow", { title: html`<b>${"<"}</b>` })).toBe("own task <b>&lt;</b>"));

it("reads what a record does not have as undefined, and never as something of the page's", () => {
  // `members` is a bare name in code, which would throw a ReferenceError if the record's proxy did
  // not claim to have it.
  registerTemplates({ roomRow: "<% var size = members; if (!size) { %>{{ name }}, empty<% } %>{{ status }}" });
  // A text of the window under the same name must not fill `{{ name }}`.
  window.name = "a window";
  expect(render("roomRow", {})).toBe(", empty");
  expect(render("roomRow", { name: "Sales", members: 0, status: "!" })).toBe("Sales, empty!");
});
