/**
 * Milliseconds. A connection that has been silent for so long counts as lost, and a request that got no answer is not
 * carried out any more.
 */
export const patience = 30_000;
