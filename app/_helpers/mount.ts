import type { ReactNode } from "react";
import { createRoot, type Root } from "react-dom/client";

interface Mounted {
  root: Root;
  /** The root's own box: classic code may empty the element around it without harming the component tree. */
  box: HTMLElement;
  /** False while the element has not been in the page yet: some are filled before they are inserted. */
  wasInPage: boolean;
}

const mounted = new Map<Element, Mounted>();

/**
 * Unmounts components whose element has left the page. Classic screens empty their panes without unmounting, and the
 * components would go on listening to the store.
 */
function letGo(): void {
  for (const [element, known] of mounted) {
    if (element.isConnected) {
      known.wasInPage = true;
    } else if (known.wasInPage) {
      mounted.delete(element);
      // Unmounts later, because a component may be asking for this mount while it is drawn.
      setTimeout(() => known.root.unmount());
    }
  }
}

/**
 * Draws a component into an element of the frame. Every mount of the client goes through here, so that any element can
 * be emptied again with `unmount` (`y.unmountComponent`).
 */
export function mount(element: Element, node: ReactNode): void {
  letGo();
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
  mounted.set(element, { root, box, wasInPage: element.isConnected });
  root.render(node);
}

export function unmount(element: Element): void {
  const current = mounted.get(element);
  if (!current) return;
  mounted.delete(element);
  current.root.unmount();
  current.box.remove();
}
