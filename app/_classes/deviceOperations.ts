/**
 * The phone's camera, library, uploads and files, as members of `zelBridge`. Uploads report to the upload manager by
 * the id that it gave them.
 */
import { switchFormView } from "app/_actions/loginActions";
import { hideModal } from "app/_actions/modalActions";
import { fileNameIn } from "app/_helpers/fileNameIn";
import { html } from "app/_helpers/html";
import {
  type Connection,
  type DeviceFile,
  type FileTransfer,
  type PictureOptions,
  phoneShell,
  type UploadProgress,
} from "app/_helpers/phoneShell";
import { readJson } from "app/_helpers/readJson";
import { mayCarryKeys, withoutKeys } from "app/_helpers/trustedHosts";
import { errorMsg } from "app/_helpers/y/feedback";
import { flags, IOS } from "app/_helpers/y/platform";
import { getCookie, getMainDomain } from "app/_helpers/y/session";

/** The settings of an upload, with the upload manager's placeholder for the file. */
export interface CaptureOptions {
  url: string | (() => string);
  /** The form field of the file. */
  paramName: string;
  file: { mediaType?: PictureOptions["media"]; params?: Record<string, string> };
}

const isOnAndroid = () => phoneShell.plugins.device?.platform === "Android";

/** Puts the status bar above the page again: the camera's screen leaves it over the page. */
export function whiteStatusBar(): void {
  if (flags.native !== IOS) return;
  phoneShell.plugins.statusBar?.setOverlay(true);
  phoneShell.plugins.statusBar?.setOverlay(false);
}

// Members that the host calls

export function loginInit(): void {}
export function logout(): void {}
export function init(): void {}
export function zeltoInit(): void {}

/** Members that the host may have put on the bridge. */
interface HostBridge {
  native?: Record<"getClient" | "checkForUpdatedClient", (...values: unknown[]) => unknown>;
}

export const getClient = (...values: unknown[]) => (window.zelBridge as HostBridge).native?.getClient(...values);
export const checkForUpdatedClient = (...values: unknown[]) =>
  (window.zelBridge as HostBridge).native?.checkForUpdatedClient(...values);

/** One step back for somebody who has not signed in: there is no router yet. */
function leaveSignInScreen(): void {
  const { store } = ZELTO;
  const find = (classes: string) => document.querySelector<HTMLElement>(`.login-card :is(${classes})`);
  const link = find(".login-back, .login-password-reset");
  if (store.getState().modals.modalType) store.dispatch(hideModal());
  else if (find(".login-native-view-container, .login-guests")) window.zelBridge.exitTheApp();
  else if (link) link.click();
  // On tablets the form has no link to the first screen.
  else if (!find(".app-loader")) store.dispatch(switchFormView("native"));
}

/** The host can call this when the phone's back button is pressed. */
export function backButtonHandler(event: Event): never {
  if (ZELTO.appRouter) ZELTO.appRouter.navBackHandler();
  else leaveSignInScreen();
  event.preventDefault();
  // Tells the host to take no step of its own.
  throw "ignore";
}

const connections: Record<Connection, string> = {
  unknown: "Unknown connection",
  ethernet: "Ethernet connection",
  wifi: "WiFi connection",
  "2g": "Cell 2G connection",
  "3g": "Cell 3G connection",
  "4g": "Cell 4G connection",
  cellular: "Cell generic connection",
  none: "No network connection",
};

export const checkConnection = () => connections[phoneShell.plugins.network?.connection ?? "unknown"];

// Taking pictures

const pictureFile = (fullPath: string): DeviceFile => ({
  fullPath,
  name: fullPath.slice(fullPath.lastIndexOf("/") + 1),
  type: "",
});

export function onCaptureFail(error?: { body?: string }): void {
  const reason = error?.body && ` [${error.body}] `;
  errorMsg(html`Sorry, There was an issue uploading the selected file${reason}`);
  whiteStatusBar();
}

function uploadTaken(files: DeviceFile[], uploadId: number, options: CaptureOptions): void {
  whiteStatusBar();
  for (const file of files) uploadFile(file, uploadId, options);
}

export function capturePhoto(uploadId: number, options?: CaptureOptions): false | undefined {
  if (!options) return false;
  phoneShell.plugins.camera
    ?.takePicture({
      source: "camera",
      media: "PICTURE",
      lens: "back",
      encoding: "jpeg",
      quality: 70,
      upright: true,
      mayEdit: false,
      saveToAlbum: false,
    })
    .then((address) => uploadTaken([pictureFile(address)], uploadId, options))
    .catch(onCaptureFail);
}

export function captureVideo(uploadId: number, options?: CaptureOptions): false | undefined {
  if (!options) return false;
  phoneShell.plugins.recorder
    ?.recordVideo({ limit: 1, quality: 80, upright: true })
    .then((files) => uploadTaken(files, uploadId, options))
    .catch(onCaptureFail);
}

function onLibraryUploadFail({ code }: { code?: unknown }): void {
  const { platform, version = "" } = phoneShell.plugins.device ?? {};
  errorMsg(
    platform === "iOS" && version.startsWith("13.")
      ? "Unable to upload video. Sorry this is a known iOS 13 issue that is being worked on."
      : html`Unable to upload video. Error: ${code}`,
  );
}

export function getFileFromLibrary(uploadId: number, options?: CaptureOptions): void {
  errorMsg("loading...");
  if (!options) return;
  const pick = async () => {
    const picked = phoneShell.plugins.camera?.takePicture({
      source: "library",
      media: options.file.mediaType ?? "ALLMEDIA",
      limit: 1,
      upright: true,
      mayEdit: false,
      saveToAlbum: false,
    });
    const address = await picked?.catch(onCaptureFail);
    if (!address) return;
    try {
      uploadTaken([pictureFile(address)], uploadId, options);
    } catch (failure) {
      onLibraryUploadFail(failure as { code?: unknown });
    }
  };
  // Waits until the toast is drawn, because the picker then covers the page.
  setTimeout(pick, 200);
}

// Uploading

export const transfers = new Map<number, FileTransfer>();

function uploadTarget({ url }: CaptureOptions): { address: string; headers: Record<string, string | number> } {
  const given = typeof url === "function" ? url() : url;
  const address = given.startsWith("http") ? given : getMainDomain() + given;
  const keys = {
    "x-zelto-shared-key": getCookie("shared_key") || "",
    "x-zelto-session-key": getCookie("session_key") || "",
  };
  const headers = {
    Yv: 2,
    "x-zelto-api-version": 1,
    Accept: "application/json",
    Connection: "close",
    "X-Brevanta-Native": "yes",
    ...(mayCarryKeys(address) ? keys : withoutKeys(keys)),
  };
  return { address, headers };
}

export function uploadFile(file: DeviceFile, uploadId: number, options: CaptureOptions): void {
  const { address, headers } = uploadTarget(options);
  const request = {
    method: "POST" as const,
    chunked: false,
    fileKey: options.paramName,
    fileName: file.name,
    mimeType: file.type,
    params: options.file.params ?? {},
    headers,
  };
  const transfer = phoneShell.plugins.fileTransfer?.upload(file.fullPath, address, request, {
    progress: (event) => onUploadProgress(event, uploadId, file),
    success: (result) => onUploadSuccess(result, uploadId),
    failure: (error) => onUploadFail(error, uploadId),
  });
  if (transfer) transfers.set(uploadId, transfer);
}

export function onUploadProgress({ loaded, total }: UploadProgress, uploadId: number, file: DeviceFile): void {
  if (total) ZELTO.DropView?.nativeUpload(uploadId, (loaded / total) * 100, file);
}

export function onUploadSuccess(result: { response: string }, uploadId: number): void {
  let answer: unknown;
  try {
    answer = readJson(result.response);
  } catch {
    // The answer is a proxy's page or incomplete, so it is unknown whether the service has the file.
    onUploadFail(result, uploadId);
    return;
  }
  transfers.delete(uploadId);
  ZELTO.DropView?.nativeSuccess(uploadId, answer);
}

export function onUploadFail(error: object, uploadId: number): void {
  transfers.delete(uploadId);
  ZELTO.DropView?.nativeFailure(uploadId, error);
}

export const abortUpload = (uploadId: number) => transfers.get(uploadId)?.abort();

/** Does nothing, but hosts may call it. */
export function uploadNewFileType(): void {}

/** Uploads a file of the app's own storage by a request of the web view, for hosts without a file transfer. */
export async function uploadFileXHR(file: DeviceFile, uploadId: number, options: CaptureOptions): Promise<void> {
  const fail = (error: object) => onUploadFail(error, uploadId);
  try {
    const folder = await phoneShell.plugins.files?.open("persistent", storageSize);
    if (!folder) return;
    const bytes = await (await folder.file(file.name)).read();
    const body = new FormData();
    body.append(options.paramName, new Blob([bytes], { type: file.type }), file.name);
    for (const [name, value] of Object.entries(options.file.params ?? {})) body.append(name, value);

    const { address, headers } = uploadTarget(options);
    const request = new XMLHttpRequest();
    request.open("POST", address);
    for (const [name, value] of Object.entries(headers)) {
      // The web view decides about its connections and refuses this header.
      if (name !== "Connection") request.setRequestHeader(name, String(value));
    }
    request.upload.onprogress = ({ lengthComputable, loaded, total }) =>
      onUploadProgress({ loaded, total: lengthComputable ? total : undefined }, uploadId, file);
    request.onload = () => {
      const result = { response: request.responseText, status: request.status };
      if (request.status < 300) onUploadSuccess(result, uploadId);
      else fail(result);
    };
    request.onerror = fail;
    request.send(body);
  } catch (failure) {
    fail(failure as Error);
  }
}

// Files

const storageSize = 5_242_880;

export async function writeToLocalAndLaunchFile(
  data: Blob | ArrayBuffer,
  type: string,
  fileName: string,
): Promise<void> {
  const { files, opener } = phoneShell.plugins;
  let address: string;
  try {
    const folder = await files?.open(isOnAndroid() ? "persistent" : "temporary", storageSize);
    if (!folder) return;
    const file = await folder.file(fileNameIn(fileName));
    await file.write(data);
    address = isOnAndroid() ? file.localAddress : file.nativeAddress;
  } catch {
    return;
  }
  opener?.open(address, type).catch(() => alert("Error -39: file not found"));
}
