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

/** Whether a search lists all members: it asks for their pages and for nothing else. */
export function isListOfMembers(query: string): boolean {
  const asked = [...new URLSearchParams(query)].filter(([, value]) => value);
  const [[name, form] = []] = asked;
  return asked.length === 1 && name === "form_id_i" && ZELTO.forms.get(Number(form))?.get("form_type_name") === "profile";
}
