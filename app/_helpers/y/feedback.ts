import type { Markup } from "app/_helpers/html";
import { unmount } from "app/_helpers/mount";
import { flags } from "./platform";

declare global {
  interface Zelto {
    /** Timer of the latest toast. */
    errorTimeout?: number;
  }
}

export const id = (name: string) => document.getElementById(name);

const fadeTime = 200;

function fade(element: HTMLElement, visible: boolean): void {
  if (visible) element.style.display = "block";
  const animation = element.animate({ opacity: visible ? [0, 1] : [1, 0] }, fadeTime);
  animation.onfinish = () => {
    if (!visible) element.style.display = "none";
  };
}

/**
 * The toast. Takes markup: escape what comes from outside with `html`. Without a text it goes at once.
 * An earlier toast's timer still runs and may hide a later toast early.
 */
export function errorMsg(text?: string | Markup, time = 10_000): void {
  const box = id("errorMsg");
  const content = id("errorMsgTxt");
  if (!box || !content) return;
  if (!text || String(text) === "") {
    clearTimeout(ZELTO.errorTimeout);
    if (box.style.display === "block") fade(box, false);
    return;
  }
  content.innerHTML = String(text);
  fade(box, true);
  ZELTO.errorTimeout = window.setTimeout(() => fade(box, false), time);
}

const setShown = (name: string, shown: boolean) => {
  const element = id(name);
  if (element) element.style.display = shown ? "" : "none";
};

/** Asks a question. Texts are markup. Each new dialog replaces the handlers that a former one left. */
export function confirmMsg(
  title: string | Markup,
  text: string | Markup,
  yesLabel: string,
  yes?: (input: string) => void,
  noLabel = "",
  no?: () => void,
  inputValue?: string,
): void {
  const input = id("confirmInput") as HTMLInputElement | null;
  if (!input) return;
  const hasInput = inputValue !== undefined;
  const contents = { confirmTitle: title, confirmMsgTxt: text, confirmYes: yesLabel, confirmNo: noLabel };
  for (const [name, content] of Object.entries(contents)) {
    const element = id(name);
    if (element) element.innerHTML = String(content);
    if (name !== "confirmYes") setShown(name, String(content) !== "");
  }
  setShown("confirmInput", hasInput);
  input.value = inputValue ?? "";

  const show = (shown: boolean) => {
    for (const name of ["confirmModal", "confirmMsg"]) {
      const element = id(name);
      if (element) element.style.display = shown ? "block" : "none";
    }
  };
  const cancel = () => {
    show(false);
    no?.();
  };
  const accept = () => {
    show(false);
    yes?.(input.value);
  };
  // A phone's tap that opened the dialog would otherwise reach it as well.
  const delay = flags.device === "DESKTOP" ? 1 : 400;
  setTimeout(() => {
    show(true);
    for (const name of ["confirmModal", "confirmExit", "confirmNo"]) {
      const element = id(name);
      if (element) element.onclick = cancel;
    }
    const yesButton = id("confirmYes");
    if (yesButton) yesButton.onclick = accept;
    input.onkeyup = (event) => {
      if (hasInput && event.key === "Enter") accept();
    };
    if (hasInput) input.select();
  }, delay);
}

export function add_html_string_to_head(markup: string, position: InsertPosition = "beforeend"): void {
  document.head.insertAdjacentHTML(position, markup);
}

/** False when the page could not do it. */
export function copyToClipboard(text: string): boolean {
  const focused = document.activeElement;
  const area = document.createElement("textarea");
  area.value = text;
  area.readOnly = true;
  Object.assign(area.style, { position: "absolute", top: `${scrollY}px`, left: "-9999px" });
  document.body.append(area);
  area.select();
  try {
    return document.execCommand("copy");
  } catch {
    return false;
  } finally {
    area.remove();
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  }
}

export function unmountComponent(selector = "#wideScreenViewContent"): void {
  const element = document.querySelector(selector);
  if (element?.hasChildNodes()) unmount(element);
}
