import { openAddress, safeAddressOfFrame } from "app/_helpers/addresses";
import { fileNameIn } from "app/_helpers/fileNameIn";
import { frameOf, isWritten } from "app/_helpers/memberFrames";
import { sanitize } from "app/_helpers/sanitize";
import { appendParamToUrl } from "app/_helpers/y/format";
import { globalHideModal } from "app/_helpers/y/page";
import { DESKTOP, flags, isInShell, MOBILE, TABLET } from "app/_helpers/y/platform";
import { getCookie } from "app/_helpers/y/session";
import jQuery from "jquery";
import { openFile } from "./openFile";

type Id = number | string;

/** A request of a framed page to the app: an action with its fields. */
interface FrameMessage {
  action: string;
  /** The id of the plug-in's link. */
  plugin?: string;
  id?: string;
  height?: number | string;
  value?: Id;
  url?: string;
  href?: string;
  target?: string;
  addAuthParams?: boolean;
  sendingTo?: object[];
  title?: string;
  body?: string;
  comment_id?: Id;
  arraybuffer?: ArrayBuffer;
  type?: string;
  file_name?: string;
  show?: { selector: string; html?: string }[];
  hide?: { selector: string }[];
}

type Action = (message: FrameMessage, sender: Window) => void;

/**
 * Finds elements by a selector that a framed page gave. `find` never reads it as markup, which the DOM library's own
 * function might.
 */
const elementsOf = (selector: string) => jQuery(document).find(selector);

const keys = () =>
  Object.fromEntries(["shared_key", "session_key"].map((name) => [name, String(getCookie(name) || "")]));

function mayDo(action: string, plugin?: string): boolean {
  const link = ZELTO.plugins?.[`routeLink${plugin}`] as { bridgeAllowed?: string[] } | undefined;
  return link?.bridgeAllowed?.includes(action) ?? false;
}

const actions: Record<string, Action> = {
  heightChange: ({ id = "", height = "" }) => {
    jQuery(document.getElementById(id) ?? []).css("height", height);
  },

  /**
   * Keeps the framed page's place in the address, so that it returns there when the app is reloaded. Not in the shells,
   * where the part behind "#" is the app's own address.
   */
  changeHash: ({ value = "", plugin }) => {
    if (!mayDo("changeHash", plugin) || isInShell()) return;
    ZELTO.appRouter.navigate(`${location.pathname}${location.search}#${value}`, { replace: true });
  },

  changeUrl: ({ url }) => {
    const address = safeAddressOfFrame(url);
    if (address) ZELTO.appRouter.navigate(address, { trigger: true });
  },

  getDeviceInfo: ({ plugin }, sender) => {
    const { device, isNative, external: isExternal } = flags;
    const value = { [MOBILE]: 1, [TABLET]: 2, [DESKTOP]: 3, device, isNative, isExternal };
    sender.postMessage({ return: "deviceInfo", plugin, value }, "*");
  },

  openInAppBrowser: ({ href, target = "_system", addAuthParams }) => {
    const address = safeAddressOfFrame(href);
    if (!address) return;
    // The page must not open in the app's own window.
    const place = flags.isNative && target !== "_self" ? target : flags.blank;
    openAddress(addAuthParams ? appendParamToUrl(address, keys()) : address, place);
  },

  "privateMessages.loadInMember": ({ sendingTo = [], title = "", body = "" }) => {
    ZELTO.privateMessages.loadInMember(sendingTo, title, body, { fromContactButton: 1 });
    // The page may be in a dialog.
    globalHideModal(ZELTO.store);
  },

  /** Opens the tab for a new room in the post editor. It is empty unless the organisation's own page fills it. */
  openRoomEditor: ({ value = "" }) => {
    ZELTO.postEditView.openOnlyLoopTab();
    const select = document.getElementById("templateSelectRoomOptions") as HTMLSelectElement | null;
    const option = [...(select?.options ?? [])].find(({ text }) => text.includes(String(value)));
    if (!option) return;
    option.selected = true;
    select?.dispatchEvent(new Event("change", { bubbles: true }));
  },

  openModalPost: ({ value = "", comment_id = 0 }) => {
    const { modalPostView } = ZELTO;
    modalPostView.scrollToCommmentNext = comment_id;
    modalPostView.start(value);
  },

  triggerTrainingComplete: () => {
    for (const element of document.querySelectorAll(".requireOverlay")) {
      element.dispatchEvent(new Event("complete", { bubbles: true }));
    }
  },

  openSystemFile: ({ arraybuffer, type, file_name = "" }) => {
    if (arraybuffer) openFile(new File([arraybuffer], fileNameIn(file_name), { type }));
  },

  headerUpdate: ({ show = [], hide = [] }) => {
    for (const { selector, html } of show) {
      const elements = elementsOf(selector).show();
      if (html !== undefined) elements.html(String(sanitize(html, { keepsClasses: true })));
    }
    for (const { selector } of hide) elementsOf(selector).hide();
  },
};

/** Lets the pages of plug-ins, which cannot touch the app, ask it for a few things. */
export const yframe = {
  init(): void {
    window.addEventListener("message", yframe.handleMessage);
  },

  handleMessage(event: MessageEvent): void {
    const message: FrameMessage | null = event.data;
    const frame = frameOf(event);
    // With these actions pasted code could sign its readers out or act in their name. The post that shows members'
    // content handles its size and its links.
    if (typeof message !== "object" || message === null || !frame || isWritten(frame)) return;
    const { action } = message;
    if (Object.hasOwn(actions, action)) actions[action]?.(message, event.source as Window);
  },
};
