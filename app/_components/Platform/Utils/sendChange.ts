import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";

/** True when the service has it; else a toast says why not. */
export async function sendChange(path: string, options: RequestInit): Promise<boolean> {
  try {
    await requestOrThrow(path, options);
    return true;
  } catch (failure) {
    errorMsg(failureText(failure));
    return false;
  }
}
