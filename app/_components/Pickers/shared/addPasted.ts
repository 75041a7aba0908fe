import { ErrorType, type ShownError } from "app/types";
import { uniqBy } from "es-toolkit";

interface Paste<Entry> {
  text: string;
  chosen: Entry[];
  /** The entries in the list. Only these are found: the service is not asked for pasted names. */
  offered: readonly Entry[];
  isNamed: (entry: Entry, name: string) => boolean;
  makeUnknown: (name: string) => Entry;
  idOf: (entry: Entry) => string;
  /** The most entries that may be chosen afterwards, those from before included. */
  limit: number;
}

/** Adds all entries that a pasted list names. A name that is not on offer is kept as it is, with its blanks. */
export function addPasted<Entry>({ text, chosen, offered, isNamed, makeUnknown, idOf, limit }: Paste<Entry>) {
  const names = text.split(/[\r\n,]+/).filter((name) => name && !chosen.some((entry) => isNamed(entry, name)));
  const added = names.map((name) => offered.find((entry) => isNamed(entry, name)) ?? makeUnknown(name));
  const all = uniqBy([...chosen, ...added], idOf);
  const warning: ShownError = {
    type: ErrorType.warning,
    message: `Max number of pasted members is ${limit}. Please use groups to associate more members.`,
  };
  return { entries: all.slice(0, limit), error: all.length > limit ? warning : null };
}
