import type { Flag } from "app/types/flags";

/** A file on its way to the service: the picked file itself, or a record that stands for one, with these added. */
export interface UploadFile {
  name: string;
  /** In bytes. */
  size: number;
  type: string;
  uploadId: number;
  settingsName: string;
  subSetting: string;
  status: UploadStatus;
  upload: UploadProgress;
  /** Form fields that go with this file alone. */
  params?: Params;
  xhr?: XMLHttpRequest;
  /** Of a picture, once its preview is drawn. */
  width?: number;
  height?: number;
  /** Of a file in a dropped folder. */
  fullPath?: string;
  /** The phone takes the file and uploads it. */
  isNative?: Flag;
  /** What the phone is asked for. */
  nativeFunction?: NativeFunction;
  mediaType?: "PICTURE" | "VIDEO";
}

export type NativeFunction = "capturePhoto" | "captureVideo" | "getFileFromLibrary";
export type Params = Record<string, string | number>;

/** "new": the phone has not said anything of it yet. */
export type UploadStatus = "new" | "queued" | "uploading" | "success" | "error" | "canceled";

export interface UploadProgress {
  /** Percent. */
  progress: number;
  total: number;
  bytesSent: number;
}

/** How the files of one place are chosen, shown and sent. */
export interface UploadSettings {
  /** Where they go. An operation is asked when a file goes out. */
  url: string | (() => string);
  method: string;
  /** The form field of the file. */
  paramName: string;
  /** Form fields that go with every file. */
  params: Params;
  /** Files go out as they come; else whoever owns the place says when. */
  autoProcess: Flag;
  /** 0: nothing can be dropped or pasted. */
  active: Flag;
  /** Selector of what takes drops and pastes. */
  dropZone: string;
  /** 1: one file is picked at a time. 0: any number. */
  maxFiles: number;
  /** How many one drop can add, less those on their way. 0: any number. */
  maxDrop: number;
  parallelUploads: number;
  /** CSS pixels of the preview. */
  thumbWidth: number;
  thumbHeight: number;
  thumbsOn: Flag;
  fileQueue: UploadFile[];
  onSuccess: (answer: unknown, file: UploadFile) => void;
  onFailure: (file: UploadFile) => void;
  /** What it returns counts for this one file. */
  // biome-ignore lint/suspicious/noConfusingVoidType: some only say that the upload begins
  beforeUpload: (settings: UploadSettings, file: UploadFile) => Partial<UploadSettings> | void;
  /** Variants, each with what it does otherwise. */
  subSettings: Record<string, Partial<UploadSettings>>;
  /** The types that are offered for choosing. */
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
