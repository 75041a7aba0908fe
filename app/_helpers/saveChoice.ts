import { tellFailure } from "./tellFailure";

interface Choice<Value> {
  /** Names the setting. Choices of the same name are sent one after another. */
  name: string;
  /** The value that the service has. */
  saved: Value;
  value: Value;
  save: (value: Value) => PromiseLike<unknown>;
  show: (value: Value) => void;
}

/** A choice that is being saved: the value that the service has, the one that the member wants, and where it shows. */
type UnderWay<Value> = Pick<Choice<Value>, "saved" | "value" | "show"> & { settled?: Promise<void> };

const underWay = new Map<string, unknown>();

/**
 * Shows a choice at once and saves it behind that. A refusal is told, and the value that the service accepted last shows
 * again. Members may change their minds meanwhile: their last choice is sent when the answer to the one before has come.
 *
 * Resolves when the service has answered all of it, with whether it has this value now: false also for a value that was
 * accepted and then changed again.
 */
export async function saveChoice<Value>({ name, saved, value, save, show }: Choice<Value>): Promise<boolean> {
  show(value);
  const choice = (underWay.get(name) as UnderWay<Value> | undefined) ?? { saved, value, show };
  // The screen may have been drawn anew since the tap before.
  Object.assign(choice, { value, show });
  choice.settled ??= send(name, choice, save);
  await choice.settled;
  return choice.saved === value;
}

async function send<Value>(name: string, choice: UnderWay<Value>, save: Choice<Value>["save"]): Promise<void> {
  underWay.set(name, choice);
  while (choice.value !== choice.saved) {
    const sent = choice.value;
    try {
      await save(sent);
      choice.saved = sent;
      // The screen may have been drawn anew meanwhile, with the old state.
      if (choice.value === sent) choice.show(sent);
    } catch (failure) {
      tellFailure(failure);
      if (choice.value !== sent) continue;
      choice.value = choice.saved;
      choice.show(choice.saved);
    }
  }
  underWay.delete(name);
}
