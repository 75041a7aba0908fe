import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import type { Post } from "app/_models/Post";
import jQuery from "jquery";

type Id = number | string;

/** The post page, shown by the right pane and by a dialog; for now the post's title. */
export class PostView extends View {
  declare model: Post;
  box: HTMLElement | null = null;
  /** Shown after the next complete drawing. */
  scrollToCommmentNext: Id = 0;

  loadPost(_postId: Id, isFetched = false): void {
    this.stopListening();
    if (isFetched) this.render();
    else this.listenToOnce(this.model, "sync", this.render);
  }

  override render(): this {
    const title = this.model.get("title") ?? "";
    ZELTO.appRouter.setTitle(title);
    jQuery(this.box ?? []).html(String(html`<h1 class="unbuiltPost">${title}</h1>`));
    ZELTO.tweens.doneInfoLoading();
    return this;
  }

  cleanUp(): void {
    jQuery(this.box ?? []).empty();
  }
}

export class WhoViewed {}

export class PrereqListModal {}

export class HistoryModal {}

export class ClonePostMsgModal {}

export class ModalPostView {
  start(_postId: Id): void {}
}

export const FieldView = {};

export const setupVideoPlayer = (_element: Element): void => {};

export const videoAnalytics = {};

declare global {
  interface Zelto {
    /** Where a post was opened last. */
    postView?: PostView;
    prereqListModal: PrereqListModal;
    postHistory: HistoryModal;
    clonePostMsgModal: ClonePostMsgModal;
    modalPostView: ModalPostView;
    FieldView: typeof FieldView;
    setupVideoPlayer: typeof setupVideoPlayer;
    videoAnalytics: typeof videoAnalytics;
  }
}
