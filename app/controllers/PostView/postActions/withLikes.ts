import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import type { Person } from "app/types/people";
import type { PostViewBase } from "../PostViewBase";
import type { Like } from "../page/data";
import { listInPages } from "../people/listInPages";
import { openPeopleBox, personRow } from "../people/peopleBox";
import { SavedSwitches } from "./SavedSwitch";

type Liker = Pick<Person, "user_id" | "display_user_name">;

/** Likes of the post and of its comments, and who they came from. */
export const withLikes = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    private readonly likes = new SavedSwitches(tellFailure);

    override handlers(): Handlers {
      return { ...super.handlers(), "tap .likeButton": this.tapLike };
    }

    private tapLike({ target, currentTarget }: JQuery.TriggeredEvent): void {
      const { id, type, byMe, total } = currentTarget.dataset;
      const count = Number(total) || 0;
      // Narrow pages show only the number.
      if (count > 0 && target.matches(".likeText, .likeCount")) this.showWhoLiked(id, type, currentTarget);
      else this.toggleLike(id, type, Number(byMe) === 1, count);
    }

    private toggleLike(id: string, type: Like["type"], isLiked: boolean, count: number): void {
      const others = count - Number(isLiked);
      const show = (isOn: boolean) =>
        this.showLike({ id, type, liked_by_me: Number(isOn), likes_total: others + Number(isOn) });
      const key = `${type}/${id}`;
      const send = (isOn: boolean) => requestOrThrow(`/${key}/likes`, { method: isOn ? "POST" : "DELETE" });
      this.likes.turn(key, !isLiked, show, send);
    }

    private showLike(like: Like): void {
      const { id, type, liked_by_me, likes_total } = like;
      const control = this.$(`#m${type}${id}like`);
      const hadFocus = control.get(0)?.contains(document.activeElement);
      control.replaceWith(String(this.likesTemplate(like)));
      if (hadFocus) this.$(`#${type}${id}like`).trigger("focus");
      // Another post may be open when a refusal arrives.
      if (type === "posts") ZELTO.posts.get(id)?.set({ liked_by_me, likes_total } as object);
      ZELTO.hooks.trigger("liked", "object", like);
    }

    private showWhoLiked(id: string, type: string, button: HTMLElement): void {
      const box = openPeopleBox(button, "whoLiked", t("likes"));
      if (!box) return;
      const load = async (_offset: number, signal: AbortSignal) => {
        const path = `/${type}/${id}/likes.json?user_details=1`;
        return { items: (await requestOrThrow<{ likes: Liker[] }>(path, { signal })).likes, hasMore: false };
      };
      const source = {
        load,
        keyOf: ({ user_id }: Liker) => user_id,
        row: ({ user_id, display_user_name }: Liker) => personRow(user_id, display_user_name, "", "whoLikedName"),
        whenEmpty: t("no_list_content"),
      };
      listInPages(box.names, source, box.signal);
    }
  };
