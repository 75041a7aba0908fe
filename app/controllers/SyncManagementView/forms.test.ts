// @vitest-environment jsdom
import { SyncTypeComponents } from "app/controllers/SyncTypeComponents";
import { beforeEach, expect, it } from "vitest";
import { drawFields, formOf, readList } from "./forms";

beforeEach(() => {
  window.ZELTO = { SyncTypeComponents, ___: { t: (key: string) => key } } as unknown as Zelto;
});

function draw(...form: Parameters<typeof drawFields>): Record<string, string> {
  document.body.innerHTML = drawFields(...form);
  return Object.fromEntries([...document.querySelectorAll("input")].map(({ id, value }) => [id, value]));
}

it.each([
  ["a list", ["ou=Oslo", "ou=O'Brien"], '["ou=Oslo","ou=O\\u0027Brien"]'],
  ["a text with an apostrophe", "ou=O'Brien", "ou=O'Brien"],
  ["markup", '"><img src=x onerror=alert(1)>', '"><img src=x onerror=alert(1)>'],
  ["nothing", "", ""],
])("%s comes back from the form as it was stored", (_, search_domain_base, sent) => {
  const values = draw(formOf("LDAP", "auth"), { search_domain_base });
  expect(readList(values.search_domain_base ?? "")).toBe(sent);
  expect(document.querySelector("img")).toBeNull();
  if (Array.isArray(search_domain_base)) expect(JSON.parse(sent)).toEqual(search_domain_base);
});

it.each([
  [`["ou=O'Brien", "ou=Oslo"]`, `["ou=O'Brien", "ou=Oslo"]`],
  ["['ou=Oslo']", '["ou=Oslo"]'],
])("the list %s is sent as it is meant", (typed, sent) => {
  expect(readList(typed)).toBe(sent);
});

it("a sync never shows its password", () => {
  const stored = { ad_host: "h", ad_port: 0, username: "u", password: "secret", "": "secret" };
  expect(draw(formOf("LDAP", "sync"), stored)).toEqual({
    ad_host: "h",
    ad_port: "",
    base_dn: "",
    username: "u",
    password: "",
    zelto_server_id: "",
  });
});

it("fields with the same place are in the order of their kinds, and unknown kinds are left out", () => {
  const field = (id: string, sortOrder: number) => ({ id, label: id, sortOrder });
  draw({ button: [field("c", 2), field("a", 0)], input: [field("d", 2), field("b", 1)], plan: [field("e", 0)] }, {});
  expect([...document.querySelectorAll("input, button")].map(({ id }) => id)).toEqual(["a", "b", "c", "d"]);
});

it.each(["Google", "Okta", "Remote"])("%s has no form yet", (type) => {
  expect(draw(formOf(type, "sync"), {})).toEqual({});
  expect(document.body.textContent).toContain("Type Currently Unavailable");
  expect(document.querySelector("button")).toBeNull();
});
