/*
 * Shows a list of posts in the shared dialog, in one of two forms. `loadList` chooses the heading
 * and the kind of row, and `show` puts both into the same frame. A tap on a row closes the dialog
 * and then either loads a list of posts or goes to a single post. The rows carry what these
 * handlers need in `data-id` or `href`.
 */
import { t } from "app/_helpers/translator";
import "app/_css/post-view/post-dialogs.css";
import { html, type Markup } from "app/_helpers/html";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Post, Prerequisite } from "app/types/posts";
import { ModalView } from "./ModalView";

type Unlocked = Pick<Post, "post_id" | "title">;

const status = (isComplete: boolean) =>
  isComplete
    ? html`<span class="prereqStatusBase prereqStatusComplete">complete</span>`
    : html`<span class="prereqStatusBase prereqStatusIncomplete">incomplete</span>`;

/**
 * The id serves as the label and, in `data-id`, as the value that `loadPrereqPostList` searches
 * for.
 */
const prerequisiteRow = ({ alt_post_id, completed }: Prerequisite) => html`<li>
  <button type="button" class="prereqListItem ${completed ? "completed" : ""}" data-id="${alt_post_id}">
    <span>${alt_post_id}</span>${status(Boolean(completed))}
  </button>
</li>`;

/**
 * An unlocked lesson is shown as incomplete in each case; its data holds no status.
 */
const unlockedRow = ({ post_id, title }: Unlocked) => html`<li>
  <a class="unlockedListItem" href="/posts/${post_id}"><span>${title}</span>${status(false)}</a>
</li>`;

/** Lists the prerequisites of a post, or the lessons that a completed one has unlocked. */
export class PrereqListModal extends ModalView {
  override handlers() {
    return {
      ...super.handlers(),
      "tap .prereqListItem": this.loadPrereqPostList,
      "tap .unlockedListItem": this.openPost,
      "tap #prereqClose": this.close,
      ...this.closingAtVeil("#prereqListContainer"),
    };
  }

  /**
   * The overloads tie `kind` to the type of the list. The rows themselves are not checked, so a
   * wrong `kind` would draw them with the wrong template.
   */
  loadList(list: Unlocked[], kind: "unlocked"): void;
  loadList(list: Prerequisite[], kind?: "prereqs"): void;
  loadList(list: (Unlocked | Prerequisite)[], kind?: string): void {
    // Without a `kind`, the list is taken as prerequisites.
    if (kind === "unlocked") this.show("Great Job! You've unlocked:", (list as Unlocked[]).map(unlockedRow));
    else this.show("Prerequisites", (list as Prerequisite[]).map(prerequisiteRow));
  }

  private show(heading: string, rows: Markup[]): void {
    this.open(html`<div id="prereqListContainer">
      <button type="button" id="prereqClose" class="dialogClose iconButton" aria-label="${t("cancel_send")}"><i class="fa fa-times"></i></button>
      <h2 id="prereqListHeader">${heading}</h2>
      <ul>${rows}</ul>
    </div>`);
  }

  /** Lists the posts that fulfil a prerequisite. Where there is room, the post that needs them stays beside them. */
  private loadPrereqPostList({ currentTarget }: JQuery.TriggeredEvent): void {
    this.close();
    if (flags.device === MOBILE) ZELTO.tweens.onList();
    ZELTO.subHeader.altHeader("Prerequisites");
    ZELTO.subHeader.switchIcon('<i class="fa fa-list-ol fa-2x"></i>');
    // The id is encoded because it may hold characters with a meaning in a query: "a&b" is sent as
    // "a%26b" and stays one value.
    ZELTO.postList.newList("prereqs", undefined, `alt_post_id=${encodeURIComponent(currentTarget.dataset.id)}`);
  }

  private openPost({ currentTarget }: JQuery.TriggeredEvent): void {
    this.close();
    // The attribute holds the path as written, such as "/posts/12", while the property `href`
    // would give the full address.
    ZELTO.appRouter.navigate(currentTarget.getAttribute("href"), { trigger: true });
  }
}

declare global {
  interface Zelto {
    prereqListModal: PrereqListModal;
  }
}
