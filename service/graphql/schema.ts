import { buildSchema } from "graphql";
import type { MemberRecord } from "../records.ts";
import type { Service } from "../service.ts";
import { presence } from "./presence.ts";
import { rooms } from "./rooms.ts";
import { search } from "./search.ts";

export interface Asking {
  service: Service;
  member: MemberRecord;
}

/** A subject of the GraphQL interface: its part of the schema and what answers it, by field. */
export interface GraphqlSubject {
  types: string;
  query?: string;
  mutation?: string;
  subscription?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the schema checks the arguments of each field
  fields: Record<string, (args: any, asking: Asking) => unknown>;
}

const subjects: GraphqlSubject[] = [presence, rooms, search];

const together = (part: "types" | "query" | "mutation" | "subscription") =>
  subjects.map((each) => each[part] ?? "").join("\n");

export const schema = buildSchema(`
  scalar JSON
  ${together("types")}
  type Query { ${together("query")} }
  type Mutation { ${together("mutation")} }
  type Subscription { ${together("subscription")} }
`);

export const fields = Object.assign({}, ...subjects.map((subject) => subject.fields));
