const day = 24 * 3600;

/** At ten o'clock in UTC, all members from Hawaii to New Zealand have the same date. */
const ten = 10 * 3600;

/**
 * The moment at which all members have the date of a stored day. A day that a member picks is stored as the Unix time at
 * which it begins for that member.
 */
export const sharedMoment = (stored: number): number => Math.ceil((stored - ten) / day) * day + ten;

/**
 * The Unix time at which a stored day begins for the reader. Members who are far from each other see and edit the same
 * date by it. 0 without a day.
 */
export const dayHere = (stored: unknown): number =>
  Number(stored) ? new Date(sharedMoment(Number(stored)) * 1000).setHours(0, 0, 0, 0) / 1000 : 0;
