import { screenBody } from "app/_classes/screenBody";
import { type Id, type NewPostOptions, PostEditViewBase } from "./PostEditViewBase";

const body = screenBody(() => import("./PostEditor"));

/** The post editor as it starts: it can be opened, and then becomes a `PostEditor`. */
export class PostEditView extends PostEditViewBase {
  override handlers() {
    return { ...super.handlers(), "tap #postEditClose": this.closeEditor };
  }

  override loadEditorNew(isPrivate?: unknown, options?: NewPostOptions): void {
    this.whenComplete((editor) => editor.loadEditorNew(isPrivate, options));
  }

  override loadEditorExisting(postId: Id, post?: unknown, bannerTitle?: string): void {
    this.whenComplete((editor) => editor.loadEditorExisting(postId, post, bannerTitle));
  }

  override openOnlyLoopTab(): void {
    this.whenComplete((editor) => editor.openOnlyLoopTab());
  }

  override closeEditor(): void {
    body.giveUp();
    super.closeEditor();
  }

  /** Everybody keeps this very object, so it is this one that gets the other methods. */
  private whenComplete(open: (editor: PostEditViewBase) => void): void {
    const [place] = this.$("#postEditorMain");
    if (!place) return;
    let isComplete = false;
    body.into(place, ({ PostEditor }) => {
      isComplete = true;
      Object.setPrototypeOf(this, PostEditor.prototype);
      this.begin();
      open(this);
    });
    if (!isComplete) this.toggleTray(1);
  }
}

declare global {
  interface Zelto {
    postEditView: PostEditViewBase;
  }
}
