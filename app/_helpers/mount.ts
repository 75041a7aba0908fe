import type { ReactNode } from "react";
import { createRoot, type Root } from "react-dom/client";

interface Mounted {
  root: Root;
  /** The root's own box: classic code may empty the element around it without harming the component tree. */
  box: HTMLElement;
}

const mounted = new WeakMap<Element, Mounted>();

/**
 * Draws a component into an element of the frame. Every mount of the client goes through here, so that any element can
 * be emptied again with `unmount` (`y.unmountComponent`).
 */
export function mount(element: Element, node: ReactNode): void {
  const current = mounted.get(element);
  if (current && current.box.parentNode === element) {
    current.root.render(node);
    return;
  }
  current?.root.unmount();
  const box = document.createElement("div");
  box.style.display = "contents";
  element.replaceChildren(box);
  const root = createRoot(box);
  mounted.set(element, { root, box });
  root.render(node);
}

export function unmount(element: Element): void {
  const current = mounted.get(element);
  if (!current) return;
  mounted.delete(element);
  current.root.unmount();
  current.box.remove();
}
