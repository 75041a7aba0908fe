import { UnbuiltTray } from "./nothing";

export class AutoCompleteController {
  active = false;

  newFocus(_event: JQuery.TriggeredEvent): void {}
}

export class ContentCreationAdditional {}

export class DropView {
  addSettings(_name: string, _settings: object): void {}
  openFileBrowser(_name: string, _variant?: string): void {}
  getReferenceNumber(_name: string, _variant: string, _request: object): number {
    return 0;
  }
  nativeRequestFile(_uploadId: number): void {}
  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}

export class VexEditorController {}

export class InsertCodeModal {}

export class PostEditView extends UnbuiltTray {
  isPM?: boolean | number;
  editing: number | string = 0;
  curPostId: number | string = 0;

  constructor() {
    super("postEditTray");
  }

  loadEditorNew(_isPrivate?: unknown, _options?: object): void {
    this.slide(true);
  }

  closeEditor(): void {
    this.slide(false);
  }

  /** A phone's window has another room for the editor. */
  fixPostEditor(_isWide: 0 | 1): void {}
}

declare global {
  interface Zelto {
    autoComplete: AutoCompleteController;
    contentCreation: ContentCreationAdditional;
    DropView: DropView;
    vexEditor: VexEditorController;
    insertCodeModal: InsertCodeModal;
    postEditView: PostEditView;
  }
}
