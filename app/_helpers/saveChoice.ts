interface Choice<Value> {
  /** Names the setting. Choices of the same name are sent one after another. */
  name: string;
  /** The value that the service has. */
  saved: Value;
  value: Value;
  save: (value: Value) => PromiseLike<unknown>;
  show: (value: Value) => void;
}

/** Choices that are being saved: the value that the service has, and the one that the member wants. */
const underWay = new Map<string, { saved: unknown; value: unknown }>();

/**
 * Shows a choice at once and then saves it. If the service refuses, the value that it accepted last is shown again;
 * `save` tells the member why. The member may choose again meanwhile: the latest choice is sent once the answer to the
 * one before has arrived.
 */
export async function saveChoice<Value>({ name, saved, value, save, show }: Choice<Value>): Promise<void> {
  show(value);
  const before = underWay.get(name);
  if (before) {
    before.value = value;
    return;
  }
  const choice = { saved, value };
  underWay.set(name, choice);
  while (choice.value !== choice.saved) {
    const sent = choice.value;
    try {
      await save(sent);
      choice.saved = sent;
      // The screen may have been drawn anew meanwhile, with the old state.
      if (choice.value === sent) show(sent);
    } catch {
      if (choice.value !== sent) continue;
      choice.value = choice.saved;
      show(choice.saved);
    }
  }
  underWay.delete(name);
}
