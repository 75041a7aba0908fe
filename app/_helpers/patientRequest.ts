import { patience } from "./patience";
import { requestOrThrow } from "./request";

/** Browsers finish requests up to about this size after their page was closed. */
const keptAlive = 60_000;

/**
 * Sends what somebody has written, or asks what has become of it. After a while without an answer it fails, so that the
 * caller can send it again.
 */
export function patientRequest<Answer>(method: string, path: string, record?: object): Promise<Answer> {
  const body = record && JSON.stringify(record);
  const signal = AbortSignal.timeout(patience);
  return requestOrThrow(path, { method, signal, ...(body && { body, keepalive: body.length < keptAlive }) });
}
