/**
 * An answer of the service. Its null means "not set" and is read as undefined, so that defaults take its place. The key
 * stays: a record that is updated with the answer loses its former value.
 */
export const readJson = <Answer = unknown>(text: string): Answer => withoutNull(JSON.parse(text)) as Answer;

function withoutNull(value: unknown): unknown {
  if (value === null) return undefined;
  if (typeof value !== "object") return value;
  const record = value as Record<string, unknown>;
  for (const key of Object.keys(record)) record[key] = withoutNull(record[key]);
  return record;
}
