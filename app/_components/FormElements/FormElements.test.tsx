// @vitest-environment jsdom
import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { beforeAll, expect, test, vi } from "vitest";
import Button from "./Button";
import ButtonToggles from "./ButtonToggles";
import Container from "./Container";
import FileUploadButton from "./FileUploadButton";

// React's `act` expects this flag on the global object and warns without it, so it is set before
// the first drawing.
beforeAll(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
});

/** The page's element after drawing; call it again to draw anew. */
function drawing() {
  // The box joins the document because computed styles are wanted, and these need an element in
  // the page.
  const box = document.body.appendChild(document.createElement("div"));
  const root = createRoot(box);
  // `act` carries out the drawing and its effects before it returns, so the first child is there
  // to be read on the next line.
  return (node: ReactNode) => {
    act(() => root.render(node));
    return box.firstElementChild as HTMLElement;
  };
}

/**
 * Handed in as the button's own `styles`. The table below tells for which types these colours
 * hold.
 */
const blue = { background: "blue", color: "yellow" };

// Each row is a type, a background and a text colour. The first two keep the blue button's
// colours, the others replace them.
test.each([
  [undefined, "blue", "yellow"],
  ["submit", "blue", "yellow"],
  ["grey", "rgb(137, 137, 137)", "rgb(255, 255, 255)"],
  ["cancel", "rgb(137, 137, 137)", "rgb(255, 255, 255)"],
  ["delete", "orangered", "rgb(255, 255, 255)"],
])("a blue button of type %s is %s", (type, backgroundColor, color) => {
  const look = getComputedStyle(drawing()(<Button type={type} styles={blue} title="Go" />));
  // The wanted colours take the same way through `getComputedStyle`, so a name such as "orangered"
  // is compared in the same notation on both sides.
  const plain = document.body.appendChild(document.createElement("i"));
  Object.assign(plain.style, { backgroundColor, color });
  const wanted = getComputedStyle(plain);
  expect([look.backgroundColor, look.color]).toEqual([wanted.backgroundColor, wanted.color]);
});

test("a button's title and action win over its children and onClick", () => {
  const [action, onClick] = [vi.fn(), vi.fn()];
  const button = drawing()(
    <Button title="Title" action={action} onClick={onClick}>
      Children
    </Button>,
  );
  expect(button.textContent).toBe("Title");
  act(() => button.click());
  expect([action, onClick].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
});

test("a panel's own styles win over its marks, and attributes reach it", () => {
  // `noMarginBottom` sets 0, then `styles`, the last rule of the panel, sets 20: the result is
  // 20px.
  const panel = drawing()(<Container id="card" noMarginBottom border="left" styles={{ marginBottom: 20 }} />);
  expect(panel.id).toBe("card");
  expect(getComputedStyle(panel).marginBottom).toBe("20px");
});

test("toggles ask for each item's handler at every drawing", () => {
  const pressed = vi.fn();
  // The outer mock counts how often a handler is asked for; the function it returns records the
  // press itself.
  const handleChange = vi.fn((value: string) => () => pressed(value));
  const items = ["a", "b"].map((value) => ({ value, label: value }));
  const draw = drawing();
  draw(<ButtonToggles items={items} active="a" handleChange={handleChange} />);
  const box = draw(<ButtonToggles items={items} active="b" handleChange={handleChange} />);
  // Two drawings of two items ask four times. Handlers kept from the first drawing would leave
  // only "a" and "b".
  expect(handleChange.mock.calls.flat()).toEqual(["a", "b", "a", "b"]);
  act(() => box.querySelectorAll("button")[1]?.click());
  expect(pressed.mock.calls).toEqual([["b"]]);
  expect(draw(<ButtonToggles items={[]} extra="more" handleChange={handleChange} />).textContent).toBe("no buttons");
});

test("pressing the picture chooser beside its field does not submit the form", () => {
  const submit = vi.fn((event) => event.preventDefault());
  const form = drawing()(
    <form onSubmit={submit}>
      <FileUploadButton title="Choose image" handleFileChange={() => {}} />
    </form>,
  );
  // A scripted click also reaches a button in an `inert` element, so here its `type="button"` is
  // what has to keep the form from being submitted.
  act(() => form.querySelector("button")?.click());
  expect(submit).not.toHaveBeenCalled();
});
