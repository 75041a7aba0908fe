import { type Choice, type SelectBox, selectBox } from "app/adapters/selectBox";

/** A select box over an input, for one of a few choices that are all known. */
export function chooseOne(field: HTMLInputElement, choices: Choice[], chosen?: Choice): SelectBox {
  const matching = (text: string) => choices.filter((choice) => choice.text.toLowerCase().includes(text.toLowerCase()));
  return selectBox(field, {
    maxItems: 1,
    chosen: chosen ? [chosen] : [],
    offersAtOnce: true,
    lookUp: async (text) => ({ choices: matching(text), isFull: false }),
  });
}
