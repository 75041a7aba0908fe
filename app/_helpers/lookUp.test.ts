/*
 * Checks how often a typed text is encoded on its way into the address, with the request itself
 * mocked.
 */
import { expect, it, vi } from "vitest";
import { lookUpNames, lookUpPage } from "./lookUp";
import { requestOrThrow } from "./request";

vi.mock("./request", () => ({ requestOrThrow: vi.fn(async () => ({ search: { total: 0, hits: [] } })) }));

it.each([
  ["a text once", () => lookUpPage({ type: 1, q: "@R&D" }), "@R&D"],
  ["a name twice, without its sign", () => lookUpNames({ type: 1, q: "@R&D" }), "R%26D"],
  ["a hashtag likewise", () => lookUpNames({ type: 2, q: "#50%" }), "50%25"],
])("encodes %s", async (_, ask, arriving) => {
  await ask();
  const [path] = vi.mocked(requestOrThrow).mock.lastCall ?? [];
  // Reading the parameter undoes one encoding, so "R%26D" here means that the address held
  // "R%2526D".
  expect(new URL(String(path), "https://app.test").searchParams.get("q")).toBe(arriving);
});
