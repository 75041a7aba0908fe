import type { Handlers } from "app/_classes/View";
import { takeFocus } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import { id } from "app/_helpers/y/feedback";
import { PostView } from "./PostView";

type Id = number | string;

/** A link goes to its page first; then the dialog gives way. */
const linkTime = 200;

/** A post over whatever screen is shown. `ZELTO.postView` is this dialog until a post is read elsewhere again. */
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

  start(postId: Id): void {
    // Closing takes the element out of the page.
    if (!this.el.isConnected) document.querySelector(".loading-pulse-container-modal")?.after(this.el);
    this.$el.addClass("opened");
    if (!this.open) this.giveFocusBack = takeFocus(this.el, () => this.closeModal());
    this.open = 1;
    this.box = id("modalViewContent");
    ZELTO.postView = this;
    // The pane may show another post then, and be the one that counts.
    this.settle();
    this.settle = onLeaving(() => this.closeModal());
    const post = ZELTO.posts.get(postId) ?? ZELTO.posts.add({ post_id: Number(postId) });
    this.model = post;
    this.loadPost(postId);
    post.fetch();
    ZELTO.hooks.trigger("modalView", "opened");
  }

  /** Taps in the dialog go on: other screens answer some. */
  private leaveBeside({ target, currentTarget }: JQuery.TriggeredEvent): void {
    if (target === currentTarget) this.closeModal();
  }

  private navigateToLink({ currentTarget }: JQuery.TriggeredEvent): void {
    // Such a link opens its post in this very dialog.
    if (!currentTarget.classList.contains("openModal")) setTimeout(() => this.closeModal(), linkTime);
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
    // Others ask `ZELTO.postView` which post is open.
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
