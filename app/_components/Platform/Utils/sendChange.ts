import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { errorMsg } from "app/_helpers/y/feedback";

/** For a dialog that stays as it is. */
export function refuse(reason: string): false {
  errorMsg(reason);
  return false;
}

/** True when the service has it; else a toast says why not. */
export async function sendChange(path: string, options: RequestInit): Promise<boolean> {
  try {
    await requestOrThrow(path, options);
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
