import type { Connect } from "vite";

/** Random numbers from 0 to 1. The same seed gives the same numbers. */
export function chances(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/**
 * Delays code and answers by random times of up to half a second. Tests that pass then do not depend on which answer is
 * quicker. `npm run journeys:slow` switches it on with a seed.
 */
export function lateness(seed: number): Connect.NextHandleFunction {
  const chance = chances(seed);
  return (request, _response, next) => {
    if (request.url?.startsWith("/__test/")) next();
    else setTimeout(next, chance() ** 2 * 500);
  };
}
