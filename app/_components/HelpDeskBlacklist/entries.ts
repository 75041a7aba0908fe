import type { HelpDeskBlacklistEntry } from "app/types/tickets";

/** By id, or as a plain list. */
export type Entries = Record<string, HelpDeskBlacklistEntry> | HelpDeskBlacklistEntry[];

/** The latest first. */
export const orderBlacklist = (entries: Entries = {}): HelpDeskBlacklistEntry[] => Object.values(entries).reverse();

// Repetitions within repetitions would freeze the page while somebody types a long name.
const address = /^\w+(?:[.-]\w+)*@\w+(?:[.-]\w+)*(?:\.\w{2,3})+$/;
const domain = /^[\w@]+(?:[.-]\w+)*(?:\.\w{2,3})+$/;

/** A single address, or a whole domain with or without "@". */
export const validateEmail = (text: string): boolean => address.test(text) || domain.test(text);
