import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import type { Post } from "app/_models/Post";
import { Profile } from "app/_models/Profile";
import type { PostViewBase } from "../PostViewBase";
import type { ProfilePage } from "./ProfilePage";

type Id = number | string;

/** Whether this is the post that belongs to a member's page, which has no details of the member. */
const isPostOfProfile = (post: Post) => post.get("form_type_name") === "profile" && !(post instanceof Profile);

/** Shows a member's page in place of the post that belongs to it. */
export const withProfile = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    private readonly body = screenBody(() => import("../page"), "first");
    private memberPage?: ProfilePage | undefined;

    override loadPost(postId: Id, isFetched = false): void {
      if (!isPostOfProfile(this.model)) {
        super.loadPost(postId, isFetched);
        return;
      }
      const profile = ZELTO.profiles.add({ user_id: this.model.get("user_id") });
      const isComplete = isFetched && profile.has("content");
      this.model = profile as unknown as Post;
      super.loadPost(postId, isComplete);
      if (!isComplete) profile.fetch();
    }

    /** Only the complete record may tell that the post belongs to a member's page. */
    override fetchedUpdate(): void {
      if (isPostOfProfile(this.model)) this.loadPost(this.model.id ?? 0);
      else super.fetchedUpdate();
    }

    protected override afterDrawing(): void {
      super.afterDrawing();
      this.leaveMember();
      const [place] = this.$(".profilePage");
      const profile: unknown = this.model;
      if (!place || !(profile instanceof Profile)) return;
      this.body.into(place, ({ ProfilePage }) => {
        this.memberPage = new ProfilePage(place, profile, this);
      });
    }

    protected override leavePost(): void {
      super.leavePost();
      this.leaveMember();
    }

    private leaveMember(): void {
      this.body.giveUp();
      this.memberPage?.leave();
      this.memberPage = undefined;
    }
  };
