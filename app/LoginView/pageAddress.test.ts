// @vitest-environment jsdom
import { expect, it } from "vitest";
import { deconstructUrl, hideSecrets } from "./pageAddress";

it.each([
  ["", {}],
  ["email=jane%40acme.test&password=pw%41", { email: "jane@acme.test", password: "pw%41" }],
  ["username=100%&id1=a=b", { email: "100%", password: "a" }],
  ["email=a&username=b&pw_token=T1", { email: "b", pw_token: "T1" }],
  ["page=2&email", {}],
])("reads %s", (query, values) => {
  expect(deconstructUrl(query)).toEqual({ email: "", password: "", pw_token: null, ...values });
});

it.each([
  ["/?password=a", "/"],
  ["/loops?email=a%20b&id1=c&x=%&pw_token=d#e", "/loops?email=a%20b&x=%#e"],
  ["/?password_hint=a", "/?password_hint=a"],
  ["http://localhost:3000//?pw_token=a", "//"],
])("leaves no secret in %s", (address, expected) => {
  history.replaceState(null, "", address);
  hideSecrets();
  expect(location.pathname + location.search + location.hash).toBe(expected);
});
