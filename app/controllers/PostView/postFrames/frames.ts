import { appAddress } from "app/_helpers/addresses";
import { html, type Markup } from "app/_helpers/html";
import { fitFrame } from "./fitFrame";

/** What a frame gets to show, once it says that it is ready. */
interface FrameContent {
  content: string;
  /** The author's name. */
  name: string;
  id: string;
}

interface FrameMessage {
  action?: "ready" | "size";
  id?: string;
  width?: number;
  height?: number;
}

const pending = new Map<string, FrameContent>();
let registered = 0;

/** How often frames may change their size in a row. Content that grows with its frame would otherwise never stop. */
const sizesAtOnce = 16;
const sizePause = 100;
let recentSizes = 0;

/** Keeps pasted code for the frame that will show it, and returns the frame's id. */
export function registerFrame(content: string, name = ""): string {
  registered += 1;
  const id = `safe${registered}`;
  pending.set(id, { content, name, id });
  recentSizes = 0;
  return id;
}

/**
 * Draws code that a member pasted, in a frame. The code runs there without the app's origin: it can neither read the
 * session's keys nor reach into the page. Until the post is complete only "Loading..." shows, because the page will be
 * drawn again.
 */
export function drawPastedCode(content: string, name?: string): Markup {
  if (!ZELTO.postView?.fetched) return html`Loading...`;
  const id = registerFrame(content, name);
  const address = appAddress(`/${ZELTO.appSettings?.zelp_id}/views/iframe/${id}`);
  const allowed = "allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox allow-downloads";
  // The box is a stop for the key Tab, so the keyboard never passes from frame to frame unheard.
  return html`<div class="fieldViewSafeIFrame" id="${id}" role="group" aria-label="${name}" tabindex="0"><iframe
    src="${address}" title="${name}" sandbox="${allowed}" width="100%" frameborder="0" scrolling="no"
    allowfullscreen></iframe></div>`;
}

/** The frame from which a message comes. */
function senderOf({ source }: MessageEvent): HTMLIFrameElement | undefined {
  const frames = document.querySelectorAll<HTMLIFrameElement>(".fieldViewSafeIFrame > iframe");
  return [...frames].find(({ contentWindow }) => contentWindow === source);
}

function resize(frame: HTMLIFrameElement, width: number, height: number): void {
  const box = frame.parentElement;
  if (!box || recentSizes >= sizesAtOnce) return;
  recentSizes += 1;
  setTimeout(() => {
    recentSizes = Math.max(0, recentSizes - 1);
  }, sizePause);
  const fit = fitFrame({ width, height }, box.clientWidth, Number(frame.dataset.scale) || undefined);
  if (fit.scale) frame.dataset.scale = String(fit.scale);
  Object.assign(frame.style, fit.frame);
  box.style.height = `${fit.boxHeight}px`;
}

function hear(event: MessageEvent<FrameMessage | null>): void {
  const frame = senderOf(event);
  const { data } = event;
  if (!frame || typeof data !== "object" || data === null) return;
  const id = frame.parentElement?.id ?? "";
  const content = pending.get(id);
  if (data.action === "ready" && data.id === id && content) {
    pending.delete(id);
    // A sandboxed frame has an origin without a name, so no origin can be given here.
    frame.contentWindow?.postMessage(content, "*");
  } else if (data.action === "size" && data.id === id) {
    resize(frame, Number(data.width) || 0, Number(data.height) || 0);
  }
}

window.addEventListener("message", hear);
