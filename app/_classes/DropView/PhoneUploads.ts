import type { CaptureOptions } from "app/_classes/deviceOperations";
import type { UploadFile } from "./settings";
import { UploadQueues } from "./UploadQueues";

/** Files that the phone takes and uploads by itself. It reports each one by the id that it was given. */
export class PhoneUploads extends UploadQueues {
  private readonly nativeUploadMap = new Map<number, UploadFile>();

  /** A new id for the phone's reports. With the name of a place, a file for that place is expected. */
  getReferenceNumber(name?: string, variant = "", extra: Partial<UploadFile> = {}): number {
    const uploadId = ++this.lastId;
    if (!name) return uploadId;
    const settings = this.getSettings(name, variant);
    const file: UploadFile = {
      uploadId,
      settingsName: name,
      subSetting: variant,
      status: "new",
      name: "Uploading File",
      type: "",
      size: 0,
      upload: { progress: 0, total: 0, bytesSent: 0 },
      isNative: 1,
      ...extra,
    };
    this.nativeUploadMap.set(uploadId, Object.assign(file, settings.beforeUpload(settings, file)));
    return uploadId;
  }

  nativeRequestFile(uploadId: number): void {
    const file = this.nativeUploadMap.get(uploadId);
    if (!file?.nativeFunction) return;
    const settings = this.getSettings(file.settingsName, file.subSetting);
    const ask = window.zelBridge[file.nativeFunction];
    ask?.(uploadId, { ...settings, file: file as CaptureOptions["file"] });
  }

  nativeUpload(uploadId: number, percent: number, { name, type }: Pick<UploadFile, "name" | "type">): void {
    const file = this.nativeUploadMap.get(uploadId);
    if (!file) return;
    if (file.status === "new") this.beginNative(Object.assign(file, { name, type }));
    file.upload.progress = percent;
    this.trigger(`${uploadId}:uploadprogress`, file, percent, 1);
  }

  private beginNative(file: UploadFile): void {
    const { uploadId, settingsName } = file;
    this.registeredSettings[settingsName]?.fileQueue.push(file);
    file.status = "uploading";
    this.trigger(`${settingsName}:added`, file);
    this.trigger(`${uploadId}:processing`, file);
    this.trigger(`${settingsName}:processing`, file);
  }

  nativeSuccess(uploadId: number, answer: unknown): void {
    const file = this.takeNative(uploadId);
    if (!file) return;
    // A small file may have arrived before the phone reports its beginning.
    if (file.status === "new") this.beginNative(file);
    this.finished(file, answer);
  }

  nativeFailure(uploadId: number, _error: object): void {
    const file = this.takeNative(uploadId);
    if (file) this.failed(file);
  }

  private takeNative(uploadId: number): UploadFile | undefined {
    const file = this.nativeUploadMap.get(uploadId);
    this.nativeUploadMap.delete(uploadId);
    return file;
  }
}
