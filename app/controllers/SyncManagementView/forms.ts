import { t } from "app/_helpers/translator";
import type { FieldDescription } from "app/controllers/SyncTypeComponents";

/** The descriptions of a form's fields, by the kind of field. */
export type FormScheme = Record<string, FieldDescription[]>;

const submit = () => t("submit");

const ldapServer = (): FormScheme => ({
  input: [
    { sortOrder: 0, label: "Name", id: "name", type: "text", mapName: "name" },
    { sortOrder: 1, label: "IP Address", id: "ldap_host", type: "text", mapName: "ldap_host" },
    { sortOrder: 2, label: "Port", id: "ldap_port", type: "number", mapName: "ldap_port" },
    { sortOrder: 3, label: "Username to Bind", id: "dn_user", type: "text", mapName: "dn_user" },
    { sortOrder: 4, label: "Password", id: "dn_password", type: "password", mapName: "dn_password" },
    {
      sortOrder: 5,
      label: "Search Domain Base DN",
      id: "search_domain_base",
      type: "text",
      mapName: "search_domain_base",
    },
  ],
  button: [{ sortOrder: 6, label: submit(), id: "authSubmit" }],
});

/** The password is never filled in, so it must be typed for each change. */
const ldapSync = (): FormScheme => ({
  input: [
    { sortOrder: 0, label: "IP Address", id: "ad_host", type: "text", mapName: "ad_host" },
    { sortOrder: 1, label: "Port", id: "ad_port", type: "number", mapName: "ad_port" },
    { sortOrder: 2, label: "Base DN", id: "base_dn", type: "text", mapName: "base_dn" },
    { sortOrder: 3, label: "Administrator Username", id: "username", type: "text", mapName: "username" },
    { sortOrder: 4, label: "Administrator Password", id: "password", type: "password" },
  ],
  dropdown: [
    {
      sortOrder: 5,
      label: "Authentication Type (CANNOT BE CHANGED)",
      id: "zelto_server_id",
      mapName: "zelto_server_id",
    },
  ],
  button: [{ sortOrder: 6, label: submit(), id: "syncSubmit" }],
});

const unavailable = (): FormScheme => ({
  message: [
    {
      sortOrder: 0,
      title: "Type Currently Unavailable",
      body: "LDAP is the only auth type we currently support. Stay tuned!",
    },
  ],
});

const forms: Record<string, () => FormScheme> = { "LDAP auth": ldapServer, "LDAP sync": ldapSync };

export const formOf = (type: string, list: "auth" | "sync"): FormScheme => (forms[`${type} ${list}`] ?? unavailable)();

/**
 * Shows a stored list as JSON with single quotes, which administrators are used to. Single quotes within a name are
 * written as their code, because `readList` would otherwise take them for the name's end.
 */
const showList = (list: unknown[]) => JSON.stringify(list).replaceAll("'", "\\u0027").replaceAll('"', "'");

function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/**
 * Turns a typed list into JSON for the service. Texts that are JSON already, or no list, are sent as they were typed.
 */
export const readList = (text: string): string =>
  text.startsWith("[") && !isJson(text) ? text.replaceAll("'", '"') : text;

export function drawFields(scheme: FormScheme, stored: Record<string, unknown>): string {
  const { SyncTypeComponents } = ZELTO;
  return Object.entries(scheme)
    .flatMap(([template, fields]) => {
      const Component = SyncTypeComponents[template];
      return Component ? fields.map((items) => new Component({ items, template })) : [];
    })
    .sort((one, other) => one.sortOrder - other.sortOrder)
    .map((component) => {
      const value = component.mapName && stored[component.mapName];
      return String(component.getHTML(Array.isArray(value) ? showList(value) : value));
    })
    .join("");
}
