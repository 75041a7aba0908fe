interface Load {
  now: Promise<void>;
  next?: Promise<void>;
}

const loads = new Map<string, Load>();

/** Later loads no longer wait for a connection that has been silent for so long. */
const patience = 30_000;

/**
 * For data that many events ask for at once: one load runs at a time, and a single further one serves all that ask
 * meanwhile. Loads of the same name are the same load.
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
