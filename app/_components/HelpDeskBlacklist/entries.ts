import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import type { HelpDeskBlacklistEntry } from "app/types/tickets";

/** Puts the latest entries first, whether they come by their ids or as a plain list. */
export const orderBlacklist = (entries: unknown): HelpDeskBlacklistEntry[] =>
  recordsIn<HelpDeskBlacklistEntry>(entries).reverse();

// Repetitions within repetitions would freeze the page while somebody types a long name.
const address = /^\w+(?:[.-]\w+)*@\w+(?:[.-]\w+)*(?:\.\w{2,3})+$/;
const domain = /^[\w@]+(?:[.-]\w+)*(?:\.\w{2,3})+$/;

/** A single address, or a whole domain with or without "@". */
export const validateEmail = (text: string): boolean => address.test(text) || domain.test(text);
