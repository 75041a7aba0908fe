/*
 * Handles the buttons on a member's page for messages, following, editing, mail and calls.
 * Following keeps its state in `is_subscribed` of the profile, from which the next tap works out
 * the opposite. Editing first reads the profile again, then puts it among the posts and opens the
 * editor by the post's id. Mail and calls only build an address and open it outside the page.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { mailAddress, openAddress } from "app/_helpers/addresses";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { readFirst } from "app/_helpers/readFirst";
import { saveChoice } from "app/_helpers/saveChoice";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import jQuery from "jquery";
import { readAgain } from "../readAgain";
import { dialled } from "./contact";
import type { ProfilePageBase } from "./ProfilePageBase";

/** Contacting a member, following them, and editing their page. */
export const withMember = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #sendProfilePM": () => ZELTO.privateMessages.loadInMember(this.profile.toJSON()),
        "tap .userSubscribe": this.userSubscribe,
        "tap #profileEdit": this.edit,
        "tap .sEmail": this.writeMail,
        "tap .profileDial": this.dial,
      };
    }

    private userSubscribe(): void {
      const { userId } = this;
      const isFollowed = looselyEqual(this.profile.get("is_subscribed"), 1);
      const save = (isOn: boolean) => ZELTO.profiles.memberSubscribe(userId, isOn);
      const show = (isOn: boolean) => this.showFollowed(isOn);
      // Gets the state before the tap and the one wanted: with `is_subscribed` 0, `saved` is false
      // and `value` is true. The name holds the member's id, so choices about different members
      // stay apart.
      saveChoice({ name: `member ${userId}`, saved: isFollowed, value: !isFollowed, save, show });
    }

    /** The page may have been drawn anew since the tap, and a dialog may show it too: all its buttons say the same. */
    private showFollowed(isFollowed: boolean): void {
      // Has to follow what the buttons say, since `userSubscribe` reads the flag at the next tap.
      this.profile.set("is_subscribed", isFollowed ? 1 : 0);
      const text = t(isFollowed ? "unsubscribe" : "subscribe");
      const buttons = jQuery(`.userSubscribe[data-id="${this.userId}"]`);
      buttons.attr("title", text).toggleClass("subscribed", isFollowed).find("span").text(text);
    }

    /** The editor needs the post that belongs to the page. */
    private async edit(): Promise<void> {
      const { profile } = this;
      const { postEditView } = ZELTO;
      // Remembered so that, after the wait, a different model shows that the editor has been put
      // to other use.
      const { model } = postEditView;
      const here = whileHere();
      await readFirst(readAgain(profile), this.$("#profileEdit")[0]);
      // The member may have gone elsewhere, or begun a post.
      if (here.aborted || postEditView.model !== model) return;
      // Comes before the editor opens, because that is given only an id. Without `merge`, a post
      // that the collection already holds would keep its old fields.
      ZELTO.posts.add(profile.toJSON(), { merge: true });
      postEditView.loadEditorExisting(profile.get("post_id") ?? 0);
    }

    private writeMail(event: JQuery.TriggeredEvent): void {
      // Stops the browser from following the link itself, as the address is opened below.
      event.preventDefault();
      openAddress(mailAddress(event.currentTarget.dataset.email), "_system");
    }

    private dial({ currentTarget }: JQuery.TriggeredEvent): void {
      const { scheme, number } = currentTarget.dataset;
      // The scheme comes from the button, so one handler serves each kind of call: "tel" gives
      // "tel:" and then the number as `dialled` returns it.
      openAddress(`${scheme}:${dialled(number)}`, "_system");
    }
  };
