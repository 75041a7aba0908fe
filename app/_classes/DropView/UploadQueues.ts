import { View } from "app/_classes/View";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { flags } from "app/_helpers/y/platform";
import { sendFile } from "./send";
import { newSettings, type UploadFile, type UploadProgress, type UploadSettings, type UploadStatus } from "./settings";

type Picked = Pick<UploadFile, "name" | "size" | "type" | "params">;

/** The largest file that can be uploaded, in bytes. */
const largest = 1900 * 2 ** 20;

const underWay: UploadStatus[] = ["uploading", "queued"];

/**
 * The places that files can go to, by name, each with its queue. Every step of a file is told twice: under the name of
 * its place ("postAtoms:added") and under its own id ("7:success").
 */
export class UploadQueues extends View {
  readonly registeredSettings: Record<string, UploadSettings> = {};
  protected lastId = 0;

  // Places

  /** Adds a place. If the name exists already, only the given settings change. */
  addSettings(name: string, settings: Partial<UploadSettings>): void {
    this.registeredSettings[name] = Object.assign(this.registeredSettings[name] ?? newSettings(), settings);
    this.initDropZones(name);
  }

  addSubSettings(name: string, variants: UploadSettings["subSettings"]): void {
    const { subSettings } = this.getSettings(name);
    for (const [variant, settings] of Object.entries(variants)) {
      subSettings[variant] = { ...subSettings[variant], ...settings };
    }
    this.initDropZones(name);
  }

  getSettings(name: string, variant?: string): UploadSettings {
    const settings = this.registeredSettings[name];
    if (!settings) throw new Error(`Nothing is uploaded to "${name}"`);
    const changes = variant && settings.subSettings[variant];
    return changes ? { ...settings, ...changes } : settings;
  }

  /** Marks the elements that take drops and pastes. Elements that are drawn later have to be marked again. */
  initDropZones(name: string): void {
    const { dropZone, subSettings } = this.getSettings(name);
    const mark = (selector: string | undefined, marks: Record<string, string>) => {
      if (!selector) return;
      for (const element of document.querySelectorAll<HTMLElement>(selector)) {
        element.classList.add("dropZone");
        Object.assign(element.dataset, marks);
      }
    };
    mark(dropZone, { dropZoneSettingsName: name });
    for (const [variant, settings] of Object.entries(subSettings)) {
      mark(settings.dropZone, { dropZoneSettingsName: name, dropZoneSubSettingsName: variant });
    }
  }

  cleanup(name: string): void {
    delete this.registeredSettings[name];
  }

  // Queues

  queueFileCount(name: string, statuses: UploadStatus[] = underWay): number {
    const queue = this.registeredSettings[name]?.fileQueue ?? [];
    return queue.filter(({ status }) => statuses.includes(status)).length;
  }

  /** Whether a file would be lost if the window closed now. */
  protected isBusy(): boolean {
    return Object.keys(this.registeredSettings).some((name) => this.queueFileCount(name) > 0);
  }

  /** Empties a queue. Files that are being sent still arrive. */
  clearQueue(name: string): void {
    this.getSettings(name).fileQueue = [];
  }

  protected addFile(picked: Picked, settingsName: string, subSetting = ""): void {
    const { name, size } = picked;
    if (size > largest) {
      errorMsg(t("file_too_big", { name, size: `${largest / 2 ** 20} MB` }));
      return;
    }
    const file: UploadFile = Object.assign(picked, {
      uploadId: ++this.lastId,
      settingsName,
      subSetting,
      status: "queued" as const,
      upload: { progress: 0, total: size, bytesSent: 0 },
    });
    this.getSettings(settingsName).fileQueue.push(file);
    this.trigger(`${settingsName}:added`, file);
    if (this.getSettings(settingsName, subSetting).autoProcess) setTimeout(() => this.processQueue(settingsName), 1);
  }

  /**
   * Sends waiting files, oldest first. With a high `parallelUploads` all go out at once, for a screen that is about to
   * close.
   */
  processQueue(name: string, parallelUploads = this.registeredSettings[name]?.parallelUploads ?? 0): void {
    const { fileQueue = [] } = this.registeredSettings[name] ?? {};
    for (const file of fileQueue) this.trigger(`${file.uploadId}:processing`, file);
    const free = parallelUploads - this.queueFileCount(name, ["uploading"]);
    const next = fileQueue.filter(({ status }) => status === "queued").slice(0, Math.max(0, free));
    if (next.length === 0) return;
    this.trigger(`${name}:processing`, fileQueue);
    for (const file of next) this.start(file);
  }

  private start(file: UploadFile): void {
    file.status = "uploading";
    this.tell("uploading", file);
    const settings = this.getSettings(file.settingsName, file.subSetting);
    sendFile(
      file,
      { ...settings, ...settings.beforeUpload(settings, file) },
      {
        progress: (upload) => this.progressed(file, upload),
        success: (answer) => {
          if (file.upload.progress < 100)
            this.progressed(file, { progress: 100, total: file.size, bytesSent: file.size });
          this.finished(file, answer);
        },
        failure: () => this.failed(file),
      },
    );
  }

  private progressed(file: UploadFile, upload: UploadProgress): void {
    file.upload = upload;
    this.tell("uploadprogress", file, upload.progress, upload.bytesSent);
  }

  protected finished(file: UploadFile, answer: unknown): void {
    if (file.status === "canceled") return;
    const { uploadId, settingsName } = file;
    this.trigger(`${uploadId}:success`, answer, file);
    this.trigger(`${settingsName}:success`, answer, file);
    file.status = "success";
    this.registeredSettings[settingsName]?.onSuccess(answer, file);
    if (this.queueFileCount(settingsName) === 0) this.trigger(`${settingsName}:finished`, answer, file);
    else this.goOn(file);
  }

  protected failed(file: UploadFile): void {
    if (file.status === "canceled") return;
    file.status = "error";
    this.trigger(`${file.uploadId}:failed`, file);
    this.trigger(`${file.settingsName}:incomplete`);
    this.registeredSettings[file.settingsName]?.onFailure(file);
    this.goOn(file);
  }

  /** Sends the next files, unless this file is from a former queue: the files of the new queue may have to wait. */
  private goOn(file: UploadFile): void {
    const isCurrent = this.registeredSettings[file.settingsName]?.fileQueue.includes(file);
    if (isCurrent) this.processQueue(file.settingsName);
  }

  cancelUploadId(uploadId: number): void {
    const queues = Object.values(this.registeredSettings).map(({ fileQueue }) => fileQueue);
    const file = queues.flat().find((each) => each.uploadId === uploadId);
    if (!file || !underWay.includes(file.status)) return;
    const wasRunning = file.status === "uploading";
    file.status = "canceled";
    if (flags.isNative) window.zelBridge.abortUpload?.(uploadId);
    else file.xhr?.abort();
    this.tell("canceled", file);
    if (wasRunning || this.getSettings(file.settingsName).autoProcess) this.processQueue(file.settingsName);
  }

  /** Takes a file out of its queue, however much of it was sent. */
  removeFile(file: UploadFile): void {
    const settings = this.getSettings(file.settingsName);
    if (underWay.includes(file.status)) this.cancelUploadId(file.uploadId);
    else this.tell("canceled", file);
    settings.fileQueue = settings.fileQueue.filter((each) => each !== file);
  }

  protected tell(step: string, file: UploadFile, ...details: unknown[]): void {
    this.trigger(`${file.settingsName}:${step}`, file, ...details);
    this.trigger(`${file.uploadId}:${step}`, file, ...details);
  }
}
