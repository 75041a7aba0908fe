import type { Flag } from "app/types/flags";

/** A file that is being uploaded: the picked file itself or a record in place of one, with these fields added. */
export interface UploadFile {
  name: string;
  /** The size in bytes. */
  size: number;
  type: string;
  uploadId: number;
  settingsName: string;
  subSetting: string;
  status: UploadStatus;
  upload: UploadProgress;
  /** Form fields that are sent with this file only. */
  params?: Params;
  xhr?: XMLHttpRequest;
  /** The width and height of a picture, once its preview is drawn. */
  width?: number;
  height?: number;
  /** The path of a file inside a dropped folder. */
  fullPath?: string;
  /** The phone takes the file and uploads it. */
  isNative?: Flag;
  /** The way in which the phone takes the file. */
  nativeFunction?: NativeFunction;
  mediaType?: "PICTURE" | "VIDEO";
}

export type NativeFunction = "capturePhoto" | "captureVideo" | "getFileFromLibrary";
export type Params = Record<string, string | number>;

/** "new": the phone has not reported this file yet. */
export type UploadStatus = "new" | "queued" | "uploading" | "success" | "error" | "canceled";

export interface UploadProgress {
  /** From 0 to 100. */
  progress: number;
  total: number;
  bytesSent: number;
}

/** How the files of one place are chosen, shown and sent. */
export interface UploadSettings {
  /** The address for the files. A function is called for each file that is sent. */
  url: string | (() => string);
  method: string;
  /** The form field of the file. */
  paramName: string;
  /** Form fields that are sent with every file. */
  params: Params;
  /** 1: files are sent as soon as they are added. 0: the screen sends them by `processQueue`. */
  autoProcess: Flag;
  /** 0: nothing can be dropped or pasted. */
  active: Flag;
  /** Selector of the elements that take drops and pastes. */
  dropZone: string;
  /** How many files can be picked at a time: 1, or any number for 0. */
  maxFiles: number;
  /** How many files one drop can add, less those that are being sent. 0: any number. */
  maxDrop: number;
  parallelUploads: number;
  /** The size of a preview in CSS pixels. */
  thumbWidth: number;
  thumbHeight: number;
  thumbsOn: Flag;
  fileQueue: UploadFile[];
  onSuccess: (answer: unknown, file: UploadFile) => void;
  onFailure: (file: UploadFile) => void;
  /** Called before each file is sent. The settings that it returns are for this file only. */
  // biome-ignore lint/suspicious/noConfusingVoidType: some only say that the upload begins
  beforeUpload: (settings: UploadSettings, file: UploadFile) => Partial<UploadSettings> | void;
  /** Variants of the place, each with the settings in which it differs. */
  subSettings: Record<string, Partial<UploadSettings>>;
  /** The file types that the member can choose. */
  browseMimes?: string;
  /** Shows the files of a variant in place of the list. */
  isFieldItem?: { addedFile(file: UploadFile): void };
}

export const newSettings = (): UploadSettings => ({
  url: "",
  method: "post",
  paramName: "file",
  params: {},
  autoProcess: 0,
  active: 1,
  dropZone: "",
  maxFiles: 0,
  maxDrop: 0,
  parallelUploads: 6,
  thumbWidth: 100,
  thumbHeight: 100,
  thumbsOn: 1,
  fileQueue: [],
  onSuccess: () => {},
  onFailure: () => {},
  beforeUpload: () => ({}),
  subSettings: {},
});
