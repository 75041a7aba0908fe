// @vitest-environment jsdom

import { hasDirectives } from "@apollo/client/utilities/internal";
import type { DocumentNode } from "graphql";
import { validate } from "graphql";
import { expect, test, vi } from "vitest";
import { schema } from "../../service/graphql/schema.ts";

const documents = vi.hoisted(() => new Set<DocumentNode>());

vi.mock("@apollo/client", async (load) => {
  const kit = await load<typeof import("@apollo/client")>();
  const gql = (...parts: Parameters<typeof kit.gql>) => {
    const document = kit.gql(...parts);
    documents.add(document);
    return document;
  };
  return { ...kit, gql: Object.assign(gql, kit.gql) };
});

test("every question fits the schema", async () => {
  await Promise.all(
    Object.values(import.meta.glob(["./hooks/**/*.ts", "./hooks/**/*.tsx", "!**/*.test.*"])).map((load) => load()),
  );
  // Questions marked with `@rest` are answered by the JSON service.
  const asked = [...documents].filter((document) => !hasDirectives(["rest"], document));
  expect(asked.length).toBeGreaterThan(5);
  expect(asked.flatMap((document) => validate(schema, document)).map(({ message }) => message)).toEqual([]);
});
