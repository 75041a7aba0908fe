import { decodeURIComponentSafe } from "app/_helpers/y/format";
import { isIE9, isInShell } from "app/_helpers/y/platform";
import { escapeRegExp } from "es-toolkit";

/** The query of the current address, with its "?". */
export function currentQuery(): string {
  const { hash, search } = location;
  return isInShell() || isIE9 ? hash.slice(Math.max(hash.indexOf("?"), 0)) : search;
}

/** The value of a parameter of the current address; empty without one. */
export function getParameterByName(name: string): string {
  const [, value = ""] = new RegExp(`[?&]${escapeRegExp(name)}=([^&#]*)`).exec(currentQuery()) ?? [];
  return decodeURIComponentSafe(value.replaceAll("+", " "));
}
