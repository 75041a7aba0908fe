import { html, type Markup } from "app/_helpers/html";
import { takeFocus } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import { flags } from "./platform";

declare global {
  interface Zelto {
    /** Timer of the latest toast. */
    errorTimeout?: number;
  }
}

/** A plain text is shown as it is written; formatted content has to be `Markup`. */
type Content = string | Markup;

const markupOf = (content: Content) => String(html`${content}`);

export const id = (name: string) => document.getElementById(name);

/**
 * There is no box for messages before the first screen is drawn: until then a message waits. Returns whether it does.
 */
function onceDrawn(say: () => void): boolean {
  if (document.querySelector("#client, .login-container")) return false;
  document.addEventListener("finishedMainAppInit", say, { once: true });
  return true;
}

const fadeTime = 200;

function fade(element: HTMLElement, visible: boolean): void {
  // The end of an earlier fade must not hide what is shown again.
  for (const animation of element.getAnimations()) animation.cancel();
  if (visible === (element.style.display === "block")) return;
  element.style.display = "block";
  const animation = element.animate({ opacity: visible ? [0, 1] : [1, 0] }, fadeTime);
  animation.onfinish = () => {
    if (!visible) element.style.display = "none";
  };
}

/**
 * The toast. Without a text it disappears at once; with an endless time it stays. An earlier toast's timer still runs
 * and may hide a later toast early.
 */
export function errorMsg(text?: Content, time = 10_000): void {
  const box = id("errorMsg");
  const content = id("errorMsgTxt");
  if (!box || !content) {
    if (text) onceDrawn(() => errorMsg(text, time));
    return;
  }
  if (!text || String(text) === "") {
    clearTimeout(ZELTO.errorTimeout);
    fade(box, false);
    return;
  }
  content.innerHTML = markupOf(text);
  fade(box, true);
  if (Number.isFinite(time)) ZELTO.errorTimeout = window.setTimeout(() => fade(box, false), time);
}

let keysHeld: AbortController | undefined;

/** While the page is covered, the keyboard cannot reach it either. */
function holdKeys(isHeld: boolean): void {
  keysHeld?.abort();
  keysHeld = undefined;
  if (!isHeld) return;
  keysHeld = new AbortController();
  const swallow = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  for (const key of ["keydown", "keypress", "beforeinput"]) {
    window.addEventListener(key, swallow, { capture: true, signal: keysHeld.signal });
  }
}

/** Covers the page while something is saved. A call without a text removes the cover. */
export function modalMsg(text?: Content): void {
  const cover = id("modalBlackout");
  const content = id("modalText");
  if (!cover || !content) return;
  const isShown = Boolean(text && String(text));
  holdKeys(isShown);
  if (text) content.innerHTML = markupOf(text);
  fade(cover, isShown);
}

/** A phone's tap is followed by a click, which would reach the dialog that the tap opened. */
const ghostClickTime = 400;

/**
 * A longer notice, which the next click closes; the promise then resolves. Several parts are shown below each other; a
 * part that is a function is called for its text.
 */
export async function newModalMsg(...parts: (Content | (() => unknown))[]): Promise<void> {
  const box = id("newModalMsg");
  const content = id("newModalMsgText");
  if (!box || !content) return;
  const [only] = parts;
  content.innerHTML =
    parts.length === 1 && typeof only !== "function"
      ? markupOf(only ?? "")
      : parts
          .map((part) => (typeof part === "function" ? markupOf((part() ?? "") as Content) : html`<div>${part}</div>`))
          .join("");
  box.classList.add("opened");
  const opened = performance.now();
  await new Promise<void>((closed) => {
    const close = () => {
      settle();
      box.classList.remove("opened");
      giveBack();
      closed();
    };
    const settle = onLeaving(close);
    const giveBack = takeFocus(box, close);
    box.onclick = () => {
      if (performance.now() - opened > ghostClickTime) close();
    };
  });
}

function show(name: string, isShown: boolean, display = ""): void {
  const element = id(name);
  if (element) element.style.display = isShown ? display : "none";
}

function onClick(names: string[], run: (() => void) | null): void {
  for (const name of names) {
    const element = id(name);
    if (element) element.onclick = run;
  }
}

let opening: number | undefined;

/** Asks a question. With an `inputValue` it also asks for a text; without a `noLabel` it has a single button. */
export function confirmMsg(
  title: Content,
  text: Content,
  yesLabel: Content,
  yes?: (input: string) => void,
  noLabel: Content = "",
  no?: () => void,
  inputValue?: string,
): void {
  const dialog = id("confirmMsg");
  const input = id("confirmInput") as HTMLInputElement | null;
  if (!dialog || !input) {
    onceDrawn(() => confirmMsg(title, text, yesLabel, yes, noLabel, no, inputValue));
    return;
  }
  const answerBy = (accept: (() => void) | null, cancel: (() => void) | null) => {
    onClick(["confirmYes"], accept);
    onClick(["confirmModal", "confirmExit", "confirmNo"], cancel);
    input.onkeyup = null;
    // Only a whole key press counts: the key that opened the dialog may be released in the input.
    input.onkeydown = (event) => {
      input.onkeyup = event.key === "Enter" && !event.isComposing ? accept : null;
    };
  };
  // A former dialog's actions must not run under the texts of this one.
  clearTimeout(opening);
  answerBy(null, null);

  const contents = { confirmTitle: title, confirmMsgTxt: text, confirmYes: yesLabel, confirmNo: noLabel };
  for (const [name, content] of Object.entries(contents)) {
    const element = id(name);
    if (element) element.innerHTML = markupOf(content || "");
    if (name !== "confirmYes") show(name, Boolean(content) && String(content) !== "");
  }
  // A dialog without a title is named by its text.
  const name = title && String(title) ? "confirmTitle" : "confirmMsgTxt";
  for (const element of [dialog, input]) element.setAttribute("aria-labelledby", name);
  const hasInput = inputValue !== undefined;
  show("confirmInput", hasInput);
  input.value = inputValue ?? "";

  const showBoth = (isShown: boolean) => {
    show("confirmModal", isShown, "block");
    show("confirmMsg", isShown, "block");
  };
  let giveBack = () => {};
  const close = () => {
    clearTimeout(opening);
    settle();
    showBoth(false);
    answerBy(null, null);
    giveBack();
  };
  const accept = () => {
    close();
    yes?.(input.value);
  };
  const cancel = () => {
    close();
    no?.();
  };
  // Listens from now on: if the member goes elsewhere before the dialog opens, it does not open any more.
  const settle = onLeaving(cancel);
  opening = window.setTimeout(
    () => {
      showBoth(true);
      answerBy(accept, cancel);
      giveBack = takeFocus(dialog, cancel);
      if (hasInput) input.select();
    },
    flags.device === "DESKTOP" ? 1 : ghostClickTime,
  );
}
