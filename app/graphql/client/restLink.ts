/*
 * Answers the marked fields at the top of an operation with requests to the JSON service. The
 * arguments of each mark become a request, and the results are gathered under the names the query
 * gave them. The requests run side by side, and one failure fails the whole operation.
 */
import { ApolloLink } from "@apollo/client";
import { request } from "app/_helpers/request";
import { get } from "es-toolkit/compat";
import { type DirectiveNode, valueFromASTUntyped } from "graphql";
import { from } from "rxjs";
import { restEndpoints } from "./endpoints";
import { checkFor200ErrorResponse } from "./errorHandling";

interface Rest {
  path: string;
  endpoint?: string;
  method?: string;
}

function readMark({ arguments: given = [] }: DirectiveNode, variables: Record<string, unknown>): Rest {
  const entries = given.map(({ name, value }) => [name.value, valueFromASTUntyped(value, variables)]);
  return Object.fromEntries(entries);
}

async function ask({ path, endpoint = "base", method = "GET" }: Rest): Promise<unknown> {
  const row = restEndpoints[endpoint];
  if (!row) throw new Error(`No endpoint is called ${endpoint}`);
  const res = await request(row.basePath + path, { method });
  // A transformer gets the raw answer, and its result skips both the check for errors and the data
  // path.
  if (row.responseTransformer) return row.responseTransformer(res);
  checkFor200ErrorResponse({ res });
  // If the data path leads to nothing or to null, the whole answer is the result.
  return get(res, row.responseDataPath) ?? res;
}

/**
 * Takes fields of a query from the JSON service: `{ room @rest(path: "/loops/12.json") { name } }`. Operations without
 * the mark go on to the GraphQL server; a marked one asks for nothing else.
 */
export const restLink = new ApolloLink((operation, forward) => {
  const fields = operation.query.definitions.flatMap((definition) =>
    definition.kind === "OperationDefinition" ? definition.selectionSet.selections : [],
  );
  const answers = fields.flatMap((field) => {
    const mark = field.directives?.find(({ name }) => name.value === "rest");
    if (field.kind !== "Field" || !mark) return [];
    // An aliased field has to be answered under its alias, or the query would not find it.
    const name = (field.alias ?? field.name).value;
    return [ask(readMark(mark, operation.variables)).then((answer) => [name, answer])];
  });
  if (answers.length === 0) return forward(operation);
  return from(Promise.all(answers).then((entries) => ({ data: Object.fromEntries(entries) })));
});
