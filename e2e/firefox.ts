import type { Browser } from "@playwright/test";

/** Runs in each page: what scripts do there on a member's behalf has the effect that it has in other browsers. */
function actAsMembers(): void {
  // The runner would write into fields without the client's components noticing, so the page inserts the text.
  const insert = (text: string) => {
    const { activeElement } = document;
    // The runner goes on inside the frame that it gets.
    if (activeElement?.matches("iframe")) return activeElement;
    document.execCommand("insertText", false, text);
  };
  Object.defineProperty(window, "__pw_bidiInsertText", { get: () => insert, set: () => {} });

  // Of a logged error Firefox would only tell the kind.
  const log = console.error.bind(console);
  console.error = (...values: unknown[]) =>
    log(...values.map((value) => (value instanceof Error ? `${value}` : value)));

  // Firefox leaves the data out of paste events that scripts make.
  window.ClipboardEvent = class extends ClipboardEvent {
    constructor(type: string, init?: ClipboardEventInit) {
      super(type, init);
      Object.defineProperty(this, "clipboardData", { configurable: true, value: init?.clipboardData });
    }
  };
}

/** Lets journeys do in Firefox what the test runner can do by itself elsewhere. */
export function prepareFirefox(browser: Browser): void {
  const open = browser.newContext.bind(browser);
  browser.newContext = async (options) => {
    const context = await open(options);
    await context.addInitScript(actAsMembers);
    // Firefox has no permission for the clipboard: its settings allow it.
    const grant = context.grantPermissions.bind(context);
    context.grantPermissions = (names, values) =>
      grant(
        names.filter((name) => !name.startsWith("clipboard")),
        values,
      );
    return context;
  };
}

const complaints = [
  // Cookies that are refused because the page came without https.
  /^Cookie “/,
  // Fonts that had not arrived yet when the page was left.
  /^downloadable font: download failed .* status=2152398850/,
  // Other browsers call this a resource that failed to load.
  /^Cross-Origin Request Blocked: .*CORS request did not succeed/,
];

/** Whether an error that Firefox reports is no fault of the page. */
export const isComplaint = (text: string) => complaints.some((complaint) => complaint.test(text));

/** What the runner cannot do in Firefox, and the journeys that need it. */
const unplayable: Record<string, string[]> = {
  "The runner does not hear what a socket sends": [
    "a chat that is left before its messages came stays unread",
    "a message in another room is announced, and leads there",
    "each event asks for what it is about, and for nothing else",
    "members see of each other who is typing",
    "rooms come and go in the menu, with those who are in them",
    "the service knows who is there, also after the connection was lost",
  ],
  "The runner does not see what a request brings along": [
    "members find their app by their email address, and sign in there",
    "what two members write in two windows each stands once, where it was written",
  ],
  "The runner presses nothing in a frame whose pane was moved": [
    "a course opens in the post and in a window of its own, and frees the answer",
    "a page begins a message, which counts for its reader until it is read",
    "a page can ask the app for a few things",
    "an answer that was freed unheard is free after a tap",
    "other windows and members' code are no plug-ins",
  ],
  "The runner has no fingers": ["a tap is one tap", "by finger", "the list is pulled down to fetch it anew"],
  "The runner's waiting counts as presses, after which frames hear nothing for a while": ["by mouse"],
  "The runner waits for a busy page between press, release and the next press": [
    "a busy page loses no tap, and a long press stays one",
    "two quick taps open the editor once",
  ],
  "The runner does not drag text": ["of what is dragged into a message only the text goes in"],
  "The runner shows no page as it is printed": [
    "a page over the whole window is printed alone",
    "a printed chat is what was said, all that is loaded of it",
    "a printed post is the post alone",
    "on a phone the pane in front is printed",
  ],
};

/** Why this journey is left out, if it is. */
export const reasonToSkip = (title: string) =>
  Object.keys(unplayable).find((reason) => unplayable[reason]?.includes(title));
