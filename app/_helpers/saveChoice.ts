interface Choice<Value> {
  /** Of one setting; choices of the same name follow one another. */
  name: string;
  /** What the service has. */
  saved: Value;
  value: Value;
  save: (value: Value) => PromiseLike<unknown>;
  show: (value: Value) => void;
}

/** What the service has, and what the member wants, of choices that are on their way. */
const underWay = new Map<string, { saved: unknown; value: unknown }>();

/**
 * Shows a choice at once and saves it behind that. Where the service refuses, what it accepted last shows again; `save` says
 * why. Who changes his mind meanwhile is heard: his last word is sent when the answer to the one before has come.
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
      // Whoever came back meanwhile had the old state drawn.
      if (choice.value === sent) show(sent);
    } catch {
      if (choice.value !== sent) continue;
      choice.value = choice.saved;
      show(choice.saved);
    }
  }
  underWay.delete(name);
}
