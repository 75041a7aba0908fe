import { readJson } from "app/_helpers/readJson";
import { mayCarryKeys, withoutKeys } from "app/_helpers/trustedHosts";
import { isInShell } from "app/_helpers/y/platform";
import { getAuthHeaders, getMainDomain } from "app/_helpers/y/session";
import type { UploadFile, UploadProgress, UploadSettings } from "./settings";

const withEnding = (url: string) => (url.includes(".json", 1) ? url : url.replace(/(?=\?)|$/, ".json"));

/**
 * The address to which a file is sent, and its form field. For the shells the service takes files at the address for
 * pictures.
 */
export function uploadTarget(
  url: string,
  paramName: string,
  shellDomain: string | false,
): Pick<UploadSettings, "paramName"> & { address: string } {
  const address = withEnding(url);
  if (!shellDomain) return { address, paramName };
  const [, domain = shellDomain, path = "", query = ""] = /^(https?:\/\/[^/]*)?([^?]*)(.*)$/.exec(address) ?? [];
  const isFiles = path.includes("files");
  return {
    address: domain + path.replace("files", "atoms") + query,
    paramName: isFiles ? "atom" : paramName,
  };
}

function formOf(settings: UploadSettings, file: UploadFile, paramName: string, keys: object): FormData {
  const form = new FormData();
  const fields = { ...keys, ...settings.params };
  for (const [name, value] of [...Object.entries(fields), ...Object.entries(file.params ?? {})]) {
    form.append(name, String(value));
  }
  // A picture from another page has no data of its own: its address is among the parameters.
  if (file instanceof Blob) form.append(paramName, file, file.name);
  return form;
}

interface Reports {
  progress(upload: UploadProgress): void;
  success(answer: unknown): void;
  failure(): void;
}

/**
 * Reads the answer to an upload. Throws for an incomplete answer or another server's page, because it is unknown then
 * whether the service has the file.
 */
function read(request: XMLHttpRequest): unknown {
  const { status, responseText } = request;
  if (status < 200 || status > 299) throw new Error(`Refused with ${status}`);
  const type = request.getResponseHeader("content-type") ?? "";
  if (type.includes("text/html")) throw new Error("A page came in place of an answer");
  return type.includes("application/json") ? readJson(responseText) : responseText;
}

/** Sends one file. An aborted request reports nothing more. */
export function sendFile(file: UploadFile, settings: UploadSettings, { progress, success, failure }: Reports): void {
  const url = typeof settings.url === "function" ? settings.url() : settings.url;
  const { address, paramName } = uploadTarget(url, settings.paramName, isInShell() && getMainDomain());
  const keys = mayCarryKeys(address) ? getAuthHeaders() : withoutKeys(getAuthHeaders());
  const request = new XMLHttpRequest();
  file.xhr = request;
  request.open(settings.method, address);
  const headers = { ...keys, Accept: "application/json", "X-Requested-With": "XMLHttpRequest" };
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  request.upload.onprogress = ({ loaded, total }) =>
    progress({ progress: total ? (loaded * 100) / total : 0, total, bytesSent: loaded });
  request.onload = () => {
    let answer: unknown;
    try {
      answer = read(request);
    } catch {
      failure();
      return;
    }
    success(answer);
  };
  request.onerror = failure;
  request.send(formOf(settings, file, paramName, isInShell() ? keys : {}));
}
