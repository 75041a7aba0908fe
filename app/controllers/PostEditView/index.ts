import { growsInto } from "app/_classes/growsInto";
import { screenBody } from "app/_classes/screenBody";
import { namesOfTexts, placeOfTexts } from "app/_helpers/storedTexts";
import { type Id, type NewPostOptions, PostEditViewBase } from "./PostEditViewBase";

const body = screenBody(() => import("./PostEditor"), "soon");

/** The post editor before its code is loaded. It can be opened, and then becomes a `PostEditor`. */
export class PostEditView extends PostEditViewBase {
  override handlers() {
    return { ...super.handlers(), "tap #postEditClose": this.closeEditor };
  }

  constructor() {
    super();
    // The complete editor goes on with what other pages have left, so it is loaded at once in that case.
    this.listenToOnce(ZELTO.hooks, "enter:finishedRun", () => {
      const { user_id = 0 } = ZELTO.store.getState().userSettings;
      if (namesOfTexts(placeOfTexts("posts", user_id)).length > 0) this.complete(() => {});
    });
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

  /** `open` gets the editor's own methods: those of this object may be a plug-in's, which have already run. */
  private whenComplete(open: (editor: PostEditViewBase) => void): void {
    if (!this.complete(open)) this.toggleTray(1);
  }

  private complete(go: (editor: PostEditViewBase) => void): boolean {
    const [place] = this.$("#postEditorMain");
    let isComplete = !place;
    if (place)
      body.into(place, ({ PostEditor }) => {
        isComplete = true;
        grow(this, PostEditor);
        this.begin();
        go(PostEditor.prototype);
      });
    return isComplete;
  }
}

const grow = growsInto(PostEditView);

declare global {
  interface Zelto {
    postEditView: PostEditViewBase;
  }
}
