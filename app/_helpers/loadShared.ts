interface Load {
  now: Promise<void>;
  next?: Promise<void>;
}

const loads = new Map<string, Load>();

/** A connection that says nothing for so long holds up no later load. */
const patience = 30_000;

/**
 * For what many news ask for at once: one load runs at a time, and one more for all that ask meanwhile. The name says which
 * of them are the same.
 */
export function loadShared(name: string, load: () => Promise<void>): Promise<void> {
  const run = () => {
    const late = new Promise<void>((resolve) => setTimeout(resolve, patience));
    const mine: Load = { now: Promise.race([load(), late]).finally(() => loads.delete(name)) };
    loads.set(name, mine);
    return mine.now;
  };
  const current = loads.get(name);
  if (!current) return run();
  current.next ??= current.now.then(run, run);
  return current.next;
}
