/*
 * Joins the parts of all subjects into one schema and one table of functions, which serves as the
 * root for queries, mutations and subscriptions.
 */
import { buildSchema } from "graphql";
import { chat } from "./chat.ts";
import { presence } from "./presence.ts";
import { rooms } from "./rooms.ts";
import { search } from "./search.ts";
import type { GraphqlSubject } from "./subject.ts";

const subjects: GraphqlSubject[] = [chat, presence, rooms, search];

const together = (part: "types" | "query" | "mutation" | "subscription") =>
  subjects.map((each) => each[part] ?? "").join("\n");

export const schema = buildSchema(`
  scalar JSON
  ${together("types")}
  type Query { ${together("query")} }
  type Mutation { ${together("mutation")} }
  type Subscription { ${together("subscription")} }
`);

/**
 * If two subjects had a field of the same name, the later one would win.
 */
export const fields = Object.assign({}, ...subjects.map((subject) => subject.fields));
