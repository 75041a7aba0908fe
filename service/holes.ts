import { createHash } from "node:crypto";
import { chances } from "./lateness.ts";

type Fields = Record<string, unknown>;

/**
 * Whether a value has to stay: ids, and values that say how to read the record. For fields of forms that includes their
 * names.
 */
const isKept = (key: string, record: Fields) =>
  /(^|_)ids?$|type|status|state|^key$|^t$/.test(key) || (key === "name" && "field_id" in record);

const isRecord = (value: object): value is Fields => Object.keys(value).some((key) => /(^|_)id$/.test(key));

function punch(value: unknown, chance: () => number): unknown {
  if (typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map((each) => punch(each, chance));
  const fields = Object.entries(value);
  if (!isRecord(value)) return Object.fromEntries(fields.map(([key, each]) => [key, punch(each, chance)]));
  return Object.fromEntries(
    fields.flatMap(([key, each]) => {
      const fate = isKept(key, value) ? 1 : chance();
      if (fate < 0.07) return [];
      return [[key, fate < 0.14 ? null : punch(each, chance)]];
    }),
  );
}

/**
 * An answer in which every seventh value of its records is missing or null, as in the records of real organisations.
 * The seed and the address decide which values.
 */
export function withHoles(answer: unknown, seed: number, address: string): unknown {
  const start = createHash("md5").update(`${seed} ${address}`).digest().readUInt32BE(0);
  return punch(answer, chances(start));
}
