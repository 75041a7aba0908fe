/**
 * The phone shell puts one runtime object on the window before the page's own scripts run. Every plug-in of it may be
 * missing (older shells, fewer permissions): an operation whose plug-in is not there does nothing. Operations that take
 * time give promises; they reject when the member cancels, or when the device refuses.
 */
export interface PhoneShellRuntime {
  platform?: "ios" | "android" | "osx" | "windows";
  device?: DeviceInformation;
  build?: { packageName: string; version: string; debug?: boolean };
  app?: { exit(): void };
  splashScreen?: { show(): void; hide(): void };
  /** `setOverlay(true)` lets the page reach below the bar; the texts of the bar are dark or light. */
  statusBar?: {
    setOverlay(isOver: boolean): void;
    setColor(hex: string): void;
    setText(shade: "dark" | "light"): void;
  };
  orientation?: { lock(orientation: "portrait" | "any"): void };
  browser?: { open(address: string, target: string, options?: string): PhoneShellWindow | undefined };
  /** A picture from the camera or the device's library, as the address of its file. */
  camera?: { takePicture(options: PictureOptions): Promise<string> };
  recorder?: { recordVideo(options: { limit: number; quality: number; upright: boolean }): Promise<DeviceFile[]> };
  fileTransfer?: {
    upload(file: string, address: string, request: UploadRequest, reports: UploadReports): FileTransfer;
  };
  files?: { open(storage: "persistent" | "temporary", bytes: number): Promise<DeviceFolder> };
  /** Shows a file in the app that the device has for its type. */
  opener?: { open(address: string, type: string): Promise<unknown> };
  network?: { connection: Connection };
  /** Resolves with the number of the chosen button, the first being 1; 0 when the member dismissed the question. */
  dialogs?: { confirm(text: string, title: string, buttons: string[]): Promise<number> };
  push?: { start(options: PushOptions): PushReceiver };
  /** Looks for a newer bundle by the manifest beside the page. */
  manifestUpdate?: { fetch(): Promise<unknown>; readVersion(): Promise<unknown> };
  /** Fetches releases from the store's own update service. */
  releaseUpdate?: {
    synchronise(options: { install: "onNextResume"; minimumBackgroundSeconds: number }): Promise<unknown>;
  };
}

export interface DeviceInformation {
  /** "iOS" or "Android"; other systems say their own names. */
  platform: string;
  version: string;
  uuid: string;
  model: string;
}

export interface PictureOptions {
  source: "camera" | "library";
  media: "PICTURE" | "VIDEO" | "ALLMEDIA";
  /** Turns the picture as the device was held. */
  upright: boolean;
  mayEdit: boolean;
  saveToAlbum: boolean;
  /** How many files the member may choose from the library. */
  limit?: number;
  /** The lens, the encoding and the quality are for pictures from the camera only. */
  lens?: "back";
  encoding?: "jpeg";
  quality?: number;
}

export interface DeviceFile {
  fullPath: string;
  name: string;
  type: string;
}

export interface UploadRequest {
  method: "POST";
  chunked: boolean;
  /** The form field of the file, its name there, and its media type. */
  fileKey: string;
  fileName: string;
  mimeType: string;
  params: Record<string, string>;
  headers: Record<string, string | number>;
}

export interface UploadProgress {
  loaded: number;
  /** Missing when the size is unknown. */
  total?: number;
}

interface UploadReports {
  progress(event: UploadProgress): void;
  success(result: { response: string }): void;
  /** Also called after `abort`, and when the service refused the file. */
  failure(error: object): void;
}

export interface FileTransfer {
  abort(): void;
}

interface DeviceFolder {
  /** Gives the file of that name, and makes it if there is none. */
  file(name: string): Promise<{
    localAddress: string;
    nativeAddress: string;
    read(): Promise<ArrayBuffer>;
    /** Replaces the whole content of the file. */
    write(data: Blob | ArrayBuffer): Promise<void>;
  }>;
}

export type Connection = "unknown" | "ethernet" | "wifi" | "2g" | "3g" | "4g" | "cellular" | "none";

interface PushOptions {
  android: { senderId: string; icon: string };
  ios: Record<"alert" | "badge" | "sound", "true">;
  windows: object;
}

export interface PushMessage {
  message?: string;
  title?: string;
  /** For the badge on the app's icon. */
  count?: number;
  additionalData: {
    /** False when the member opened the app by this message. */
    foreground: boolean;
    /** The path of the app that the message opens. */
    content_url?: string;
    /** Apps before version 3 on Android: the path, with the count as its parameter `msgcnt`. */
    id?: string;
  };
}

interface PushEvents {
  registration: { registrationId: string };
  notification: PushMessage;
  error: unknown;
}

/** Receives push messages once the plug-in has started. */
export interface PushReceiver {
  on<Name extends keyof PushEvents>(event: Name, listener: (event: PushEvents[Name]) => void): void;
  setBadge(count: number): void;
  readPermission(): Promise<boolean>;
}

interface WindowEvents {
  loadStart: { address: string };
  loadStop: { address: string };
  /** A message of the page inside the window: JSON text given to `phoneShellMessages.post`, here parsed. */
  message: { data: unknown; origin: string };
  exit: undefined;
}

/** A browser window inside the app. */
export interface PhoneShellWindow {
  close(): void;
  /** Runs a script in the page that the window shows at that moment. */
  run(script: string): void;
  on<Name extends keyof WindowEvents>(event: Name, listener: (event: WindowEvents[Name]) => void): void;
}

declare global {
  interface Window {
    phoneShellRuntime?: PhoneShellRuntime;
    /** Set by the phone shell on tablets. */
    isTablet?: boolean;
  }
}

export const phoneShell = {
  isPresent: () => Boolean(window.phoneShellRuntime),

  /** The shell's plug-ins. Read them at every use: `phoneShell.plugins.camera?.takePicture(…)`. */
  get plugins(): PhoneShellRuntime {
    return window.phoneShellRuntime ?? {};
  },

  /** The bundle identifier tells a generic install from one that belongs to an organisation. */
  bundleId: () => window.phoneShellRuntime?.build?.packageName,

  showSplashScreen: () => window.phoneShellRuntime?.splashScreen?.show(),

  openWindow: (address: string, target: string, options?: string) =>
    window.phoneShellRuntime?.browser?.open(address, target, options),
};
