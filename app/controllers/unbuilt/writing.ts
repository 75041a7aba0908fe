/*
 * Stands in for uploads: calls that set up drop zones, handle the queue or report progress do
 * nothing, and opening the file browser shows an error message. Counts and reference numbers are 0
 * whatever name is given.
 */
import { View } from "app/_classes/View";
import { errorMsg } from "app/_helpers/y/feedback";

/** For now nothing can be uploaded. */
export class DropView extends View {
  /** Somebody is choosing members: what he pastes is no attachment. */
  disabled = false;

  addSettings(_name: string, _settings: object): void {}
  initDropZones(_name: string): void {}
  processQueue(_name: string): void {}
  clearQueue(_name: string): void {}

  queueFileCount(_name: string): number {
    return 0;
  }

  openFileBrowser(_name: string, _variant?: string): void {
    errorMsg("Files cannot be added yet.");
  }

  getReferenceNumber(_name: string, _variant: string, _more: object): number {
    return 0;
  }

  /**
   * Takes the way of the file browser, so that the member reads the same message; the upload's id
   * is not used.
   */
  nativeRequestFile(_uploadId: number): void {
    this.openFileBrowser("");
  }

  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}

declare global {
  interface Zelto {
    DropView: DropView;
  }
}
