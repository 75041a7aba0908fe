import type { Field } from "app/types/forms";
import { UnbuiltTray } from "./nothing";

export class ContentCreationAdditional {}

export class DropView {
  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}

export class PostEditView extends UnbuiltTray {
  isPM?: boolean | number;
  editing: number | string = 0;
  curLoopId: number | string = 0;
  /** The editors of the form's fields. */
  fields: { id: string; options: { settings: Field; fieldVal: unknown } }[] = [];

  constructor() {
    super("postEditTray");
  }

  loadEditorNew(): void {
    this.slide(true);
  }

  openOnlyLoopTab(): void {
    this.slide(true);
  }

  closeEditor(): void {
    this.slide(false);
  }

  /** Whoever changes the post in the tray says so; it is saved after the delay, in milliseconds. */
  markDirty(_delay?: number): void {}
  /** The lists of whom and what the post names take these only while the tray is open. */
  addToMention(_id: number, _name: string, _avatar: string): void {}
  addToHashtags(_word: string): void {}

  /** A phone's window has another room for the editor. */
  fixPostEditor(_isWide: 0 | 1): void {}
}

declare global {
  interface Zelto {
    contentCreation: ContentCreationAdditional;
    DropView: DropView;
    postEditView: PostEditView;
  }
}
