/**
 * A name or another value in the address of a search. Only what would end it or begin another one is escaped: members read
 * these addresses, and keep them.
 */
export const searchValue = (value: unknown): string =>
  String(value ?? "").replace(/[%&#+=]/g, (character) => encodeURIComponent(character));

/** Open tickets are looked for in every urgency, unless the search names one. The words stay first. */
export const withUrgency = (query: string): string =>
  query.includes("&ticket_status=Open") && !query.includes("&urgency=")
    ? query.replace(/^[^&]*/, (words) => `${words}&urgency=||`)
    : query;
