import { requestOrThrow } from "app/_helpers/request";
import type { EngagementMetrics, PendingMetrics } from "app/types/engagement";
import { delay } from "es-toolkit";

/**
 * The waiting time in milliseconds. The service may be busy for long, so each wait is longer than the last, also on the
 * next visit.
 */
let patience = 5000;

const isPending = (answer: EngagementMetrics | PendingMetrics): answer is PendingMetrics => "p" in answer && answer.p;

/** Asks until the service has compiled the figures. Each answer says what to ask for next. */
export async function compiledMetrics(timeFrame: string, signal: AbortSignal): Promise<EngagementMetrics> {
  const path = `/appmetrics.json?q=${encodeURIComponent(timeFrame)}`;
  const answer = await requestOrThrow<EngagementMetrics | PendingMetrics>(path, { signal });
  if (!isPending(answer)) return answer;
  await delay(patience, { signal });
  patience *= 1.5;
  return compiledMetrics(answer.q, signal);
}
