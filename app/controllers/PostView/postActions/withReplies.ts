/*
 * Starts a message about the open post, either to its author or to the contact that a button in
 * the post names. Each message gets the post's title in its subject and the post's address in its
 * text. The author is written to by private message where the platform has that, and by mail
 * otherwise. A contact is a member, who is written to by private message, or a room, for which the
 * post editor is opened and filled.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { appAddress, mailAddress, openAddress } from "app/_helpers/addresses";
import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import { beginPost, fillEditor } from "app/controllers/PostEditView/fillEditor";
import type { PostActionsBase } from "./PostActionsBase";

/** The value of a contact field: a member, or a room. */
interface Contact {
  /**
   * With values other than "users" and "loop" the contact button does nothing.
   */
  type?: string;
  id?: number;
  name?: string;
  image?: string;
}

/** Writing to the author of a post, or to the contact that it names. */
export const withReplies = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #emailReplyToAuthor": this.emailToAuthor,
        "tap .contactBtn": this.contactButtonPushed,
      };
    }

    private get address(): string {
      return appAddress(`/posts/${this.post.id}`);
    }

    private emailToAuthor(): void {
      const { user_id = 0, display_user_name = "", user_avatar_src = "" } = this.post.attributes;
      const title = `Re: ${this.post.get("title")}`;
      const start = t("in_reply_to");
      if (flags.hasPM) {
        const author = { user_id, display_user_name, user_avatar_src };
        ZELTO.privateMessages.loadInMember(author, title, String(html`${start} ${this.address}<br><br>`));
      } else {
        // Mail takes plain text, so line feeds stand where the private message has HTML breaks.
        this.writeMail(user_id, title, `${start} ${this.address}\n\n`);
      }
    }

    private async writeMail(userId: number, title: string, text: string): Promise<void> {
      try {
        const { members } = await requestOrThrow<{ members: { email?: string }[] }>(`/members/${userId}?reply=email`);
        const [author] = members;
        // Without an address no mail is begun.
        if (!author?.email) return;
        // Encoded, because a title such as "Tea & cake" would otherwise end the subject at the
        // "&"; it becomes Tea%20%26%20cake.
        const query = `subject=${encodeURIComponent(title)}&body=${encodeURIComponent(text)}`;
        openAddress(`${mailAddress(author.email)}?${query}`);
      } catch (failure) {
        tellFailure(failure);
      }
    }

    private contactButtonPushed({ currentTarget }: JQuery.TriggeredEvent): void {
      const { type, id, name, image }: Contact = JSON.parse(currentTarget.dataset.value || "{}");
      const title = `RE: ${this.post.get("title")}`;
      const text = String(html`RE: ${this.address}<br><br>`);
      // A member needs id, name and image, since all three are handed on; a room needs only its
      // id.
      if (type === "users" && id && name && image) {
        const member = { user_id: id, display_user_name: name, user_avatar_src: image };
        ZELTO.privateMessages.loadInMember(member, title, text, { fromContactButton: 1 });
      } else if (type === "loop" && id) {
        beginPost(0, { setLoopId: id, fromContactButton: 1 }, () => fillEditor(title, text));
      }
    }
  };
