import { growsInto } from "app/_classes/growsInto";
import { screenBody } from "app/_classes/screenBody";
import { type Id, type NewPostOptions, PostEditViewBase } from "./PostEditViewBase";

const body = screenBody(() => import("./PostEditor"), "soon");

/** The post editor as it starts: it can be opened, and then becomes a `PostEditor`. */
export class PostEditView extends PostEditViewBase {
  override handlers() {
    return { ...super.handlers(), "tap #postEditClose": this.closeEditor };
  }

  override loadEditorNew(isPrivate?: unknown, options?: NewPostOptions): void {
    this.whenComplete((editor) => editor.loadEditorNew.call(this, isPrivate, options));
  }

  override loadEditorExisting(postId: Id, post?: unknown, bannerTitle?: string): void {
    this.whenComplete((editor) => editor.loadEditorExisting.call(this, postId, post, bannerTitle));
  }

  override openOnlyLoopTab(): void {
    this.whenComplete((editor) => editor.openOnlyLoopTab.call(this));
  }

  override closeEditor(): void {
    body.giveUp();
    super.closeEditor();
  }

  /** Opens with the editor's own methods: those of this object may be a plug-in's, which has had its turn. */
  private whenComplete(open: (editor: PostEditViewBase) => void): void {
    const [place] = this.$("#postEditorMain");
    if (!place) return;
    let isComplete = false;
    body.into(place, ({ PostEditor }) => {
      isComplete = true;
      grow(this, PostEditor);
      this.begin();
      open(PostEditor.prototype);
    });
    if (!isComplete) this.toggleTray(1);
  }
}

const grow = growsInto(PostEditView);

declare global {
  interface Zelto {
    postEditView: PostEditViewBase;
  }
}
