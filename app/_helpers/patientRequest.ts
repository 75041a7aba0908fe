import { requestOrThrow } from "./request";

/** A connection that says nothing for so long is gone. */
const patience = 30_000;
/** Browsers finish requests of this size for a page that is closed. */
const keptAlive = 60_000;

/** Sends what somebody has written. Whoever waits for it in vain may send it again. */
export function patientRequest<Answer>(method: string, path: string, record: object): Promise<Answer> {
  const body = JSON.stringify(record);
  const signal = AbortSignal.timeout(patience);
  return requestOrThrow(path, { method, body, signal, keepalive: body.length < keptAlive });
}
