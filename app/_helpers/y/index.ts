import { request } from "app/_helpers/request";
import * as feedback from "./feedback";
import * as format from "./format";
import * as page from "./page";
import type * as people from "./people";
import * as phoneAppOffer from "./phoneAppOffer";
import * as platform from "./platform";
import type * as richText from "./richText";
import * as session from "./session";

const { flags, ...constants } = platform;

/**
 * The utility object: everything that templates, plug-ins and classic screens call by one short name. Its modules are
 * the places to read and to change; component screens import from them directly. The flags that change while the page
 * lives are set here by the bridge and the pane animator, so this is the flags' own record, not a copy.
 */
const y = Object.assign(flags, constants, session, feedback, format, page, phoneAppOffer, { request });

/** Members' texts and pictures need half as much code as the whole sign-in view: `joinTexts` adds them when the shell loads. */
export type Utilities = typeof y & typeof richText & typeof people;

declare global {
  interface Zelto {
    y: Utilities;
    /** The same object under its older name. */
    tfunc: Utilities;
    richText: Utilities["richText"];
  }
}

export default y as Utilities;
