import type { MemberRecord } from "../records.ts";
import type { Service } from "../service.ts";

export interface Asking {
  service: Service;
  member: MemberRecord;
  /** The address of the page that sent the request. */
  origin: string;
}

/** A subject of the GraphQL interface: its part of the schema, and the functions that answer it by field. */
export interface GraphqlSubject {
  types: string;
  query?: string;
  mutation?: string;
  subscription?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the schema checks the arguments of each field
  fields: Record<string, (args: any, asking: Asking) => unknown>;
}
