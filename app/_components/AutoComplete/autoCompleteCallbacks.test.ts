/*
 * Checks how a pasted list becomes chosen entities: `paste` gives a text to the handler through a
 * faked clipboard and returns the ids and the warning that were reported last.
 */
import type { SearchEntity } from "app/types/lookup";
import type { ClipboardEvent } from "react";
import { expect, test, vi } from "vitest";
import { generateUnknownOption, handleOnAutoCompletePaste } from "./autoCompleteCallbacks";

const member = (id: number, label: string, alias: string | null): SearchEntity => ({
  ...generateUnknownOption(label),
  id: `user-${id}`,
  type: "user",
  typeSpecificProps: { id, alias },
});

const ann = member(12, "Ann Lee", "ann");
/**
 * The missing alias is there for the case `null`: that pasted word must not match an empty value.
 */
const peter = member(5, "Peter Plain", null);
const guests = (count: number) => Array.from({ length: count }, (_, index) => `Guest ${index}`);

function paste(text: string, value: SearchEntity[] = []) {
  const setError = vi.fn();
  const onStateChange = vi.fn();
  const e = { preventDefault() {}, stopPropagation() {}, clipboardData: { getData: () => text } };
  handleOnAutoCompletePaste({
    e: e as unknown as ClipboardEvent,
    value,
    setValue() {},
    options: [ann, peter],
    setError,
    onStateChange,
  });
  const ids = onStateChange.mock.lastCall?.[0].map(({ id }: SearchEntity) => id);
  // Without a warning the handler reports null, which reads as undefined here.
  return { ids, warning: setError.mock.lastCall?.[0]?.message };
}

test.each([
  ["lines and commas", "Ann Lee\r\nPeter Plain,,Carl", ["user-12", "user-5", "unknown-Carl"]],
  ["a value in another letter case, but not a label", "ANN,PETER PLAIN", ["user-12", "unknown-PETER PLAIN"]],
  ["an id", "5", ["user-5"]],
  ["blanks as they are", "Ann Lee, Peter Plain", ["user-12", "unknown- Peter Plain"]],
  ["nothing for what is missing", "null", ["unknown-null"]],
  ["each once", "ann,Ann Lee,Carl,Carl", ["user-12", "unknown-Carl"]],
])("a pasted list gives %s", (_, text, ids) => {
  expect(paste(text)).toEqual({ ids, warning: undefined });
});

test("a paste leaves at most 25, those from before included", () => {
  const chosen = guests(25).map(generateUnknownOption);
  // The 25 places are taken, so `ann` is left out and causes the warning. `Guest 3` is already
  // among the chosen.
  expect(paste("ann,Guest 3", chosen)).toEqual({
    ids: chosen.map(({ id }) => id),
    warning: "Max number of pasted members is 25. Please use groups to associate more members.",
  });
  // A repeated entry needs no place, so a full list alone gives no warning.
  expect(paste("Guest 3", chosen).warning).toBeUndefined();
});
