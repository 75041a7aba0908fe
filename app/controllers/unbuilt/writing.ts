export class ContentCreationAdditional {}

export class DropView {
  /** Somebody is choosing members: what he pastes is no attachment. */
  disabled = false;

  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}

declare global {
  interface Zelto {
    contentCreation: ContentCreationAdditional;
    DropView: DropView;
  }
}
