import { requestOrThrow } from "app/_helpers/request";
import type { DirectorySyncReply } from "app/types/directorySync";

export const settingsPath = "/sync_auth_settings";

/** Changes what the subject names, such as "sync"; with an id that of one sync. */
export const sendSetting = (subject: string, method: string, fields: object = {}, id?: number) =>
  requestOrThrow<DirectorySyncReply | undefined>(`/${subject}/1${settingsPath}${id === undefined ? "" : `/${id}`}`, {
    method,
    body: new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)])),
  });
