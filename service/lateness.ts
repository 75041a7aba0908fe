import type { Connect } from "vite";

/** A row of numbers from 0 to 1 that a seed repeats. */
export function chances(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/**
 * Lets code and answers come late by chance, up to half a second: what passes then does not depend on who is quicker. Tests
 * switch it on with a seed, `npm run journeys:slow`.
 */
export function lateness(seed: number): Connect.NextHandleFunction {
  const chance = chances(seed);
  return (request, _response, next) => {
    if (request.url?.startsWith("/__test/")) next();
    else setTimeout(next, chance() ** 2 * 500);
  };
}
