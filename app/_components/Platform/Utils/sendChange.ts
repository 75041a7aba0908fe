import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { errorMsg } from "app/_helpers/y/feedback";

/** Tells why a dialog cannot be saved. The returned `false` keeps it open. */
export function refuse(reason: string): false {
  errorMsg(reason);
  return false;
}

/** Sends a change. Returns whether the service has taken it; if not, a toast tells the reason. */
export async function sendChange(path: string, options: RequestInit): Promise<boolean> {
  try {
    await requestOrThrow(path, options);
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
