import { requestOrThrow } from "app/_helpers/request";
import type { DirectorySyncReply } from "app/types/directorySync";

export const settingsPath = "/sync_auth_settings";

/**
 * Sends a change. `subject` is the part of the address that names the setting, such as "sync"; the id is that of a
 * sync.
 */
export const sendSetting = (subject: string, method: string, fields: object = {}, id?: number) =>
  requestOrThrow<DirectorySyncReply | undefined>(`/${subject}/1${settingsPath}${id === undefined ? "" : `/${id}`}`, {
    method,
    body: new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)])),
  });
