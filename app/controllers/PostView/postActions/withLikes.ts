/*
 * Turns taps on like controls into a new like, a withdrawn one or a list of the likers. The state
 * comes from the tapped button's data attributes, so the same methods serve posts and comments.
 * toggleLike hands saveChoice one function that shows a state and one that saves it; showing goes
 * through showLike, which redraws the control, updates the model if it is a post's like, and
 * triggers a hook. The likers are requested from the service when their box opens.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { requestOrThrow } from "app/_helpers/request";
import { saveChoice } from "app/_helpers/saveChoice";
import { t } from "app/_helpers/translator";
import type { Person } from "app/types/people";
import type { Like } from "../page/data";
import { listInPages } from "../people/listInPages";
import { openPeopleBox, personRow } from "../people/peopleBox";
import type { PostActionsBase } from "./PostActionsBase";

type Liker = Pick<Person, "user_id" | "display_user_name">;

/** Likes of the post and of its comments, and who they came from. */
export const withLikes = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .likeButton": this.tapLike };
    }

    private tapLike({ target, currentTarget }: JQuery.TriggeredEvent): void {
      const { id, type, byMe, total } = currentTarget.dataset;
      // A missing or unreadable total counts as 0, and then a tap on the text toggles the like
      // instead of opening an empty list.
      const count = Number(total) || 0;
      // Narrow pages show only the number.
      if (count > 0 && target.matches(".likeText, .likeCount")) this.showWhoLiked(id, type, currentTarget);
      else this.toggleLike(id, type, Number(byMe) === 1, count);
    }

    private toggleLike(id: string, type: Like["type"], isLiked: boolean, count: number): void {
      // The last state known here, used when the button is no longer on the page.
      let shown = { isLiked, count };
      const show = (isOn: boolean) => {
        // The post may have been drawn anew since the tap, with the likes of others.
        const drawn = this.$(`#${type}${id}like`)[0]?.dataset;
        if (drawn) shown = { isLiked: Number(drawn.byMe) === 1, count: Number(drawn.total) || 0 };
        // Without this the count could move twice: if the button already shows the member's like
        // among 5, show(true) must leave 5, not make it 6.
        if (shown.isLiked === isOn) return;
        shown = { isLiked: isOn, count: shown.count + (isOn ? 1 : -1) };
        this.showLike({ id, type, liked_by_me: Number(isOn), likes_total: shown.count });
      };
      const path = `/${type}/${id}/likes`;
      const save = (isOn: boolean) => requestOrThrow(path, { method: isOn ? "POST" : "DELETE" });
      saveChoice({ name: path, saved: isLiked, value: !isLiked, save, show });
    }

    private showLike(like: Like): void {
      const { id, type, liked_by_me, likes_total } = like;
      const control = this.$(`#m${type}${id}like`);
      // Read before the replacement, which takes the focused element off the page.
      const hadFocus = control.get(0)?.contains(document.activeElement);
      control.replaceWith(String(this.host.likesTemplate(like)));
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
        // The answer is taken as the whole list, so the offset is unused and no further page is
        // asked for.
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
