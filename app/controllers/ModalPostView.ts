import type { Handlers } from "app/_classes/View";
import { takeFocus } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import { id } from "app/_helpers/y/feedback";
import { PostView } from "./PostView";

type Id = number | string;

/** Milliseconds between the tap on a link and the closing of the dialog. The link's page opens first. */
const linkTime = 200;

/** A post in a dialog over any screen. While it is open, `ZELTO.postView` is this dialog. */
export class ModalPostView extends PostView {
  open?: 0 | 1;
  private giveFocusBack = () => {};
  private settle = () => {};

  constructor() {
    super({ el: "#modalView" });
    this.el.tabIndex = -1;
  }

  override handlers(): Handlers {
    return {
      ...super.handlers(),
      "tap #modalX": this.closeModal,
      "tap #modalViewContainer": this.leaveBeside,
      "tap #postAuthor": this.closeModal,
      "tap .appLink": this.navigateToLink,
    };
  }

  /** The dialog scrolls as a whole. */
  override get scroller(): JQuery {
    return this.$el;
  }

  start(postId: Id): void {
    // The element is put back, because closing the dialog removes it from the page.
    if (!this.el.isConnected) document.querySelector(".loading-pulse-container-modal")?.after(this.el);
    this.$el.addClass("opened");
    if (!this.open) this.giveFocusBack = takeFocus(this.el, () => this.closeModal());
    this.open = 1;
    this.box = id("modalViewContent");
    ZELTO.postView = this;
    // The pane below may show another post after the member has moved on, and `ZELTO.postView` must then be the pane.
    this.settle();
    this.settle = onLeaving(() => this.closeModal());
    const post = ZELTO.posts.get(postId) ?? ZELTO.posts.add({ post_id: Number(postId) });
    this.model = post;
    this.loadPost(postId);
    post.fetch();
    ZELTO.hooks.trigger("modalView", "opened");
  }

  /**
   * Closes the dialog by a tap beside it. Taps within it are not stopped, because other screens handle some of them.
   */
  private leaveBeside({ target, currentTarget }: JQuery.TriggeredEvent): void {
    if (target === currentTarget) this.closeModal();
  }

  private navigateToLink({ currentTarget }: JQuery.TriggeredEvent): void {
    // A link of this class opens its post in this same dialog.
    if (!currentTarget.classList.contains("openModal")) setTimeout(() => this.closeModal(), linkTime);
  }

  /** The calendar behind the dialog may still have an event that was deleted. */
  protected override fail(request: JQuery.jqXHR, retry?: () => void): void {
    super.fail(request, retry);
    if (request.status >= 400 && request.status < 500) ZELTO.eventCalendarView.refetchEvents();
  }

  protected override goBack(): void {
    this.closeModal();
  }

  closeModal(): void {
    if (!this.open) return;
    const { model } = this;
    this.open = 0;
    this.settle();
    this.close();
    // Other screens read from `ZELTO.postView` which post is open.
    Object.assign(this, { model: 0 });
    this.$el.removeClass("opened").detach();
    this.giveFocusBack();
    ZELTO.hooks.trigger("modalView", "closed");
    ZELTO.rightPanePostView.comeBack(model);
  }
}

declare global {
  interface Zelto {
    modalPostView: ModalPostView;
  }
}
