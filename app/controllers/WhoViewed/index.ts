import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { t } from "app/_helpers/translator";

/** The code of the pages that have such a button: it is there by then. */
const page = screenBody(() => import("app/controllers/PostView/page"), "first");

/** Shows the number of views on the button, which is only known after the list was opened. */
function showTotal(button: HTMLElement, smart_count: number): void {
  const text = t("views_smart", { smart_count });
  const [count, words] = [".viewsCountMobile", ".viewsCount"].map((name) => button.querySelector(name));
  if (count) count.textContent = String(smart_count);
  if (words) words.textContent = text;
  button.setAttribute("aria-label", text);
}

/** Lists who has read a post or a comment, and who has not. It works on all pages with such a button. */
export class WhoViewed extends View {
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .whoViewBtn": ({ currentTarget }: JQuery.TriggeredEvent) => this.startWhoViewed(currentTarget),
    };
  }

  private startWhoViewed(button: HTMLElement): void {
    const post = ZELTO.postView?.model.attributes;
    if (!post?.post_id) return;
    const { post_id: postId, loop_id: loopId = 0, comments = [], status } = post;
    const commentName = button.closest(".commentMain")?.id;
    const comment = comments.find(({ comment_id }) => `comment${comment_id}` === commentName);
    const { unix_created_timestamp: since = 0, unix_edited_timestamp: edit } = comment ?? post;
    const mayNotify = status !== "archived" && ZELTO.userSettingsUtils.isAdminOfRoom(loopId);
    const notifyFor = mayNotify ? (comment?.comment_id ?? 0) : undefined;
    const onTotal = (total: number) => showTotal(button, total);
    page.into(button, ({ openViewers }) => openViewers(button, { postId, loopId, since, edit, notifyFor, onTotal }));
  }
}
