/**
 * When an event is to take place: days as "YYYY/MM/DD", times in minutes since midnight. Parts that are not chosen yet
 * are missing.
 */
export interface EventPlan {
  startDate?: string;
  startTime?: number;
  endDate?: string;
  endTime?: number;
}

export interface Moment {
  day: string;
  time: number;
}

const lastMinute = 24 * 60 - 1;
const usualLength = 30;

/**
 * Adapts the other choices to the latest one, so that an event is in the future and ends after its start. An end before
 * the start stays as it was typed: only the author knows which of the two is wrong.
 */
export function settled(plan: EventPlan, chosen: keyof EventPlan, now: Moment): EventPlan {
  let { startDate = "", startTime = 0, endDate = "", endTime } = plan;
  if (chosen === "startDate") {
    if (startDate === endDate) startTime = Math.min(startTime, endTime ?? startTime);
    if (endDate < startDate) endDate = startDate;
  }
  if (chosen.startsWith("start") && startDate === now.day) startTime = Math.max(startTime, now.time);
  const isOver = startDate === endDate && (endTime ?? 0) <= startTime;
  if (chosen !== "endTime" && endDate && (isOver || endTime === undefined)) {
    endTime = Math.min(startTime + usualLength, lastMinute);
  }
  return { startDate, startTime: plan.startTime === undefined ? undefined : startTime, endDate, endTime };
}

/** The earliest times and the earliest last day that can be chosen. An event can begin today at the earliest. */
export function earliestChoices({ startDate, startTime, endDate }: EventPlan, now: Moment) {
  return {
    startTime: startDate === now.day ? now.time : undefined,
    endDate: startDate || now.day,
    endTime: startDate === endDate ? startTime : undefined,
  };
}
