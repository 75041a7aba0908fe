import { Collection } from "app/_helpers/DataLayerOverride";
import { whileHere } from "app/_helpers/visit";
import type { Post } from "app/_models/Post";
import { Profile } from "app/_models/Profile";
import jQuery from "jquery";
import { hashtagAddress } from "./Subscribed";

type Id = number | string;

/** The members' pages. */
export class Profiles extends Collection<Profile> {
  static {
    Profiles.prototype.model = Profile;
    Profiles.prototype.resource = "profiles";
  }

  private opening?: JQueryXHR;

  /** Shows a member's page. It is fetched each time, unless `cached` allows the present record. */
  displayMember(userId: Id, cached = false): void {
    const known = cached ? this.get(userId) : undefined;
    if (known) {
      const { post_id = 0 } = known.attributes;
      ZELTO.posts.add(known.toJSON());
      ZELTO.routeTweens.route("members");
      ZELTO.posts.loadPost(post_id, true);
      return;
    }
    this.opening?.abort();
    const profile = new Profile({ user_id: Number(userId) });
    const here = whileHere();
    this.opening = profile.fetch({
      success: () => {
        this.add(profile);
        // A member who has gone elsewhere meanwhile stays there.
        if (!here.aborted) this.displayMember(userId, true);
        else ZELTO.tweens.doneInfoLoading();
      },
      error: (_profile, request) => {
        ZELTO.tweens.doneInfoLoading();
        if (here.aborted || request.statusText === "abort") return;
        // The pane may still show another member's page.
        ZELTO.routeTweens.route("members");
        ZELTO.rightPanePostView.startFailed(profile as unknown as Post, request, () => this.displayMember(userId));
      },
    });
  }

  deleteMyHash(hashtag: string): void {
    const url = hashtagAddress(`&is_member_hashtag=1&hash_tag=${encodeURIComponent(hashtag)}`);
    jQuery.ajax({ url, method: "DELETE", dataType: "json" });
  }

  /** Saves settings and blocks the page until the service has them, because the code after it reads the new values. */
  saveSettings(key: Id, record: object): JQueryXHR {
    return jQuery.ajax({ url: `/member_settings/${key}`, method: "PUT", data: record, dataType: "json", async: false });
  }

  memberSubscribe(userId: Id, on: unknown): JQueryXHR {
    const url = `/members/${userId}/subscribed/0`;
    return jQuery.ajax({ url, method: on ? "POST" : "DELETE", dataType: "json" });
  }
}

declare global {
  interface Zelto {
    profiles: Profiles;
  }
}
