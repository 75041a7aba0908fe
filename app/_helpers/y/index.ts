import { Markup } from "app/_helpers/html";
import { request } from "app/_helpers/request";
import * as feedback from "./feedback";
import * as format from "./format";
import * as page from "./page";
import type * as people from "./people";
import * as phoneAppOffer from "./phoneAppOffer";
import * as platform from "./platform";
import type * as richText from "./richText";
import type * as elements from "./richText/linkParserElements";
import * as session from "./session";

const { flags, ...constants } = platform;

const { errorMsg, modalMsg, newModalMsg, confirmMsg } = feedback;
type Question = Parameters<typeof confirmMsg>;

const markup = <Value>(value: Value) => (typeof value === "string" ? new Markup(value) : value);

/**
 * Plug-ins and organisations' scripts give the message boxes their markup as text. Our own modules import the boxes
 * themselves.
 */
const boxes = {
  errorMsg: (text?: unknown, time?: number) => errorMsg(markup(text) as Markup, time),
  modalMsg: (text?: unknown) => modalMsg(markup(text) as Markup),
  newModalMsg: (...parts: unknown[]) =>
    newModalMsg(...parts.map((part) => (typeof part === "function" ? () => markup(part()) : (markup(part) as Markup)))),
  confirmMsg: (...[title, text, yesLabel, yes, noLabel, no, inputValue]: Question) =>
    confirmMsg(markup(title), markup(text), markup(yesLabel), yes, markup(noLabel), no, inputValue),
};

/**
 * The utility object: everything that templates, plug-ins and classic screens call by one short name. Its functions are
 * in the modules beside this file; component screens import from those directly. The bridge and the pane animator set
 * flags on this object while the page is open, so it is the record of the flags itself and not a copy.
 */
const y = Object.assign(flags, {
  ...constants,
  ...session,
  ...feedback,
  ...boxes,
  ...format,
  ...page,
  ...phoneAppOffer,
  request,
});

/**
 * Members' texts and pictures need half as much code as the whole sign-in view: `joinTexts` adds them when the shell
 * loads. `linkParserElements` follows when the first list is drawn.
 */
export type Utilities = typeof y & typeof richText & typeof people & Partial<typeof elements>;

declare global {
  interface Zelto {
    y: Utilities;
    /** The same object under its older name. */
    tfunc: Utilities;
    richText: Utilities["richText"];
  }
}

export default y as Utilities;
