import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tellFailure } from "app/_helpers/DomLibrarySetup/requests";
import { html, type Markup } from "app/_helpers/html";
import { openPopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { Latest } from "app/_helpers/visit";
import type { Person } from "app/types/people";
import jQuery from "jquery";
import type { PostViewBase } from "../PostViewBase";
import type { Like } from "../page/data";

type Liker = Pick<Person, "user_id" | "display_user_name">;

const nameOf = ({ user_id, display_user_name }: Liker) =>
  html`<a class="whoLikedName appLink" href="/members/${user_id}/profiles" data-id="${user_id}">${display_user_name}</a>`;

/** Likes of the post and of its comments, and who they came from. */
export const withLikes = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    private readonly asked = new Latest();

    override handlers(): Handlers {
      return { ...super.handlers(), "tap .likeButton": this.toggleLike };
    }

    private toggleLike({ target, currentTarget }: JQuery.TriggeredEvent): void {
      const { id, type, byMe, total } = currentTarget.dataset;
      const isLiked = Number(byMe) === 1;
      if (Number(total) > 0 && target.classList.contains("likeText")) {
        this.showWhoLiked(id, type, currentTarget);
        return;
      }
      const count = Number(total) || 0;
      const like: Like = { id, type, liked_by_me: isLiked ? 0 : 1, likes_total: isLiked ? count - 1 : count + 1 };
      this.showLike(like);
      // The service has the last word: what it refused was never liked.
      const error = (request: JQuery.jqXHR) => {
        this.showLike({ id, type, liked_by_me: Number(byMe), likes_total: count });
        tellFailure(request);
      };
      jQuery.ajax({ url: `/${type}/${id}/likes`, method: isLiked ? "DELETE" : "POST", error });
    }

    private showLike(like: Like): void {
      const { id, type, liked_by_me, likes_total } = like;
      const control = this.$(`#m${type}${id}like`);
      const hadFocus = control.get(0)?.contains(document.activeElement);
      control.replaceWith(String(this.likesTemplate(like)));
      if (hadFocus) this.$(`#${type}${id}like`).trigger("focus");
      // A refusal can come when another post is open.
      if (type === "posts") ZELTO.posts.get(id)?.set({ liked_by_me, likes_total } as object);
      ZELTO.hooks.trigger("liked", "object", like);
    }

    private async showWhoLiked(id: string, type: string, button: HTMLElement): Promise<void> {
      const signal = this.asked.next();
      const box = jQuery(String(html`<div class="whoLiked"><div class="whoLikedNames"></div></div>`));
      const [names] = box.find<HTMLElement>(".whoLikedNames");
      const show = (content: unknown) => names && jQuery(names).html(String(html`${content}`));
      show(ZELTO.___.t("loading_likes"));
      jQuery(button).after(box);
      const [list] = box;
      if (list) openPopup(list, button, () => box.remove());
      try {
        const { likes } = await requestOrThrow<{ likes: Liker[] }>(`/${type}/${id}/likes.json?user_details=1`, {
          signal,
        });
        const rows: Markup[] = likes.map(nameOf);
        show(rows.length > 0 ? rows : ZELTO.___.t("no_list_content"));
      } catch (failure) {
        if (!signal.aborted) show(failureText(failure));
      }
    }
  };
