import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import type { Post } from "app/_models/Post";
import { Profile } from "app/_models/Profile";
import type { PostViewBase } from "../PostViewBase";
import type { ProfilePage } from "./ProfilePage";

type Id = number | string;

/** A post that stands for a member's page, but knows nothing of the member. */
const isPostOfProfile = (post: Post) => post.get("form_type_name") === "profile" && !(post instanceof Profile);

/** In the place of the post that belongs to a member's page, the page itself. */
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

    /** Which kind of post it is may turn out only now. */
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
