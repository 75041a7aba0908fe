/**
 * A name or another value in the address of a search. Only characters that would end the value or begin another one are
 * escaped, because members read and keep these addresses.
 */
export const searchValue = (value: unknown): string =>
  String(value ?? "").replace(/[%&#+=]/g, (character) => encodeURIComponent(character));

/** A search for open tickets covers every urgency unless it names one. The search words stay first. */
export const withUrgency = (query: string): string =>
  query.includes("&ticket_status=Open") && !query.includes("&urgency=")
    ? query.replace(/^[^&]*/, (words) => `${words}&urgency=||`)
    : query;
