import type { BrowserContext } from "@playwright/test";

/** Runs in each page: what scripts do there on a member's behalf has the effect that it has in other browsers. */
function actAsMembers(): void {
  // The runner itself writes into fields past the client's components: the page inserts the text.
  const insert = (text: string) => {
    const { activeElement } = document;
    // The runner goes on inside a frame.
    if (activeElement?.matches("iframe")) return activeElement;
    document.execCommand("insertText", false, text);
  };
  Object.defineProperty(window, "__pw_bidiInsertText", { get: () => insert, set: () => {} });

  // Firefox leaves out what a script wants to paste.
  window.ClipboardEvent = class extends ClipboardEvent {
    constructor(type: string, init?: ClipboardEventInit) {
      super(type, init);
      Object.defineProperty(this, "clipboardData", { value: init?.clipboardData });
    }
  };
}

/** Lets journeys do in Firefox what the test runner can do by itself elsewhere. */
export async function prepareFirefox(context: BrowserContext): Promise<void> {
  await context.addInitScript(actAsMembers);
  // The browser's settings allow the clipboard: it knows no permission for it.
  const grant = context.grantPermissions.bind(context);
  context.grantPermissions = (names, options) =>
    grant(
      names.filter((name) => !name.startsWith("clipboard")),
      options,
    );
}

const complaints = [
  // Each cookie that it refuses because the page came without https.
  /^Cookie “/,
  // A font that was still under way when the page was left.
  /^downloadable font: download failed .* status=2152398850/,
  // What other browsers call a resource that failed to load.
  /^Cross-Origin Request Blocked: .*CORS request did not succeed/,
];

/** Firefox reports, as if a script had failed, what is no fault of the page. */
export const isComplaint = (text: string) => complaints.some((complaint) => complaint.test(text));
