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
 * Shows a choice at once, then saves it. If the service refuses, a toast says so, and the value that it accepted last is
 * shown again. The member may choose again meanwhile: the latest choice is sent once the answer to the one before has
 * arrived.
 *
 * Resolves when no choice of this name is being saved any more, with whether the service has this value then. A value
 * that was accepted and then changed again gives false.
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

/** Whether the service's own answer did not arrive: there was none, or a server in between sent another one. */
const isLost = ({ status }: { status?: number }) => status === 0 || status === 502 || status === 504;

/** If the answer was lost, the service may still have saved the value. Then it is sent once more, to be certain. */
async function saveSurely<Value>(save: Choice<Value>["save"], value: Value): Promise<void> {
  try {
    await save(value);
  } catch (failure) {
    if (!isLost(Object(failure))) throw failure;
    await save(value);
  }
}

async function send<Value>(name: string, choice: UnderWay<Value>, save: Choice<Value>["save"]): Promise<void> {
  underWay.set(name, choice);
  while (choice.value !== choice.saved) {
    const sent = choice.value;
    try {
      await saveSurely(save, sent);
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
