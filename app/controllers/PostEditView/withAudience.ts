/*
 * Adds to the post editor the select boxes for recipients, mentions and hashtags, and the message
 * that tells whom the post will notify. Changed choices are kept in `audience` under the selector
 * of their field, so a box that is made again after a redraw starts from them and not from the
 * stored post. The "postEdit:reset" hook empties `audience`. The chosen notice is kept in
 * `lastNotificationType`, so that its text can be worked out again when the mentions or the room
 * change.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { lookUpNames } from "app/_helpers/lookUp";
import { phrase } from "app/_helpers/phrase";
import { decodeEntities } from "app/_helpers/y/format";
import { userAvatar } from "app/_helpers/y/people";
import { emailRegex, hashRegex } from "app/_helpers/y/platform";
import { type Choice, type SelectBoxOptions, selectBox, selectBoxOf, selectName } from "app/adapters/selectBox";
import { showFullNames } from "app/controllers/FieldEdit/fullNames";
import type { HashtagHit, MemberHit } from "app/types/lookup";
import { type Notice, notifyMessage } from "./notifyMessage";
import type { Id, PostEditViewBase } from "./PostEditViewBase";
import "app/_css/post-edit/audience.css";

const decoded = decodeEntities();

/**
 * The id is always a string, because it can be a member's number or, for a recipient who was typed
 * in, an email address.
 */
const memberChoice = (id: Id, text: string, avatar = ""): Choice => ({ id: String(id), text, avatar });

const drawMember =
  (size: number) =>
  ({ text, avatar }: Choice) =>
    html`${userAvatar({ display_user_name: text, user_avatar_src: avatar }, size, size, "selectResultImg")}${selectName(text)}`;

async function findMembers(text: string, page: number, loop_id?: Id) {
  // Without a room the key is left out of the query altogether, not sent as undefined.
  const room = loop_id === undefined ? {} : { loop_id };
  const { hits, isFull } = await lookUpNames<MemberHit>({ type: 1, q: text, page, ...room });
  // A name that is empty or only spaces gives way to the email address, so the entry still has a
  // text if there is one.
  const choices = hits.map(({ user_id, display_user_name, email = "", user_avatar_src_t }) =>
    memberChoice(user_id, display_user_name.trim() || email, user_avatar_src_t),
  );
  return { choices, isFull };
}

const hashtagChoice = (tag: string): Choice => ({ id: tag, text: tag });
const withoutSign = (text: string) => text.replace("#", "");
/**
 * The sign is taken off and put back, so "tea" and "#tea" are both tested as "#tea".
 */
const isHashtag = (text: string) => hashRegex.test(`#${withoutSign(text)}`);
const drawHashtag = ({ text }: Choice) => selectName(`#${text}`);

/** The recipients of the post, its mentions and hashtags, and whom it notifies. */
export const withAudience = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      // Pictures that are pasted into the field for mentions must not become attachments.
      const choosing = (isHere: boolean) => () => {
        // This flag is shared by the whole page. Leaving the field clears it, and so does
        // `resetEditor`, in case the field is removed while it has the focus.
        ZELTO.DropView.disabled = isHere;
      };
      return {
        ...super.handlers(),
        "focusin .postEditMentionsField": choosing(true),
        "focusout .postEditMentionsField": choosing(false),
        "change .notifyOption": this.handleNotificationChecks,
        "change #postMentions": this.mentionsChange,
      };
    }

    override begin(): void {
      super.begin();
      // Without this the choices made for one post would show up in the boxes of the next.
      this.listenTo(ZELTO.hooks, "postEdit:reset", () => {
        this.audience = {};
      });
    }

    // The boxes

    override initPMTo(): void {
      const members = this.model.get("private_post_members") ?? [];
      this.makeBox(
        "#postPMTo",
        members.map(({ user_id, display_user_name, user_avatar_src }) =>
          memberChoice(user_id, display_user_name, user_avatar_src),
        ),
        {
          lookUp: (text, page) => findMembers(text, page),
          // A complete address that is typed becomes a choice with the address as its id. Any
          // other text is refused with undefined.
          create: (text) => (emailRegex.test(text) ? memberChoice(text, text) : undefined),
          drawOption: drawMember(25),
        },
      );
    }

    override initPostMentions(): void {
      const members = this.model.get("content")?.mentions ?? [];
      this.makeBox(
        "#postMentions",
        members.map(({ user_id, alias }) => memberChoice(user_id, alias)),
        {
          // The room is read at each search, so a box that was made before the room changed looks
          // in the new one.
          lookUp: (text, page) => findMembers(text, page, this.curLoopId),
          drawOption: drawMember(20),
          noResults: (name) => phrase("not_in_loop", { name }),
        },
      );
      const [field] = this.$("#postMentions") as JQuery<HTMLInputElement>;
      const box = field && selectBoxOf(field);
      if (box) void showFullNames(box);
    }

    override initPostHashtags(): void {
      // The stored tags are read from the drawn field, so the form must be in the page first. An
      // empty field splits into one empty string, which the filter below removes.
      const tags = String(this.$("#postHashtags").val() ?? "").split(/[\s,]+/);
      this.makeBox("#postHashtags", tags.filter(Boolean).map(hashtagChoice), {
        endKeys: " ",
        lookUp: async (text, page) => {
          const { hits, isFull } = await lookUpNames<HashtagHit>({ type: 2, q: text, page, loop_id: this.curLoopId });
          return { choices: hits.map(({ hashtag }) => hashtagChoice(hashtag)), isFull };
        },
        // The tag is stored without its sign: "#tea" becomes "tea", and `drawHashtag` puts the
        // sign back for display.
        create: (text) => (isHashtag(text) ? hashtagChoice(withoutSign(text)) : undefined),
        drawOption: drawHashtag,
        noResults: (text) => phrase(isHashtag(text) ? "no_results" : "tag_not_valid", { hashtag: text }),
      });
    }

    /** Makes a select box. It keeps what was chosen in it when another form is drawn. */
    private makeBox(name: string, stored: Choice[], options: SelectBoxOptions): void {
      const [field] = this.$(name) as JQuery<HTMLInputElement>;
      // A form may lack the field, and a field that already has its box keeps it, so a second call
      // changes nothing.
      if (!field || selectBoxOf(field)) return;
      const onChange = (chosen: Choice[]) => {
        this.audience[name] = chosen;
        this.markDirty();
      };
      // An empty list in `audience` still wins over the stored choices, so someone who has removed
      // every mention does not get them back after a redraw.
      selectBox(field, { ...options, chosen: this.audience[name] ?? stored, onChange });
    }

    private addToBox(name: string, choice: Choice): void {
      const [field] = this.$(name) as JQuery<HTMLInputElement>;
      const box = field && selectBoxOf(field);
      // Nothing is added, and the post is not marked as changed, while the box is missing or the
      // tray is closed.
      if (!box || !this.trayOpened) return;
      box.add(choice);
      this.audience[name] = box.chosen();
      this.markDirty();
    }

    override addToPM(userId: Id, name: string, avatar?: string): void {
      this.addToBox("#postPMTo", memberChoice(userId, name, avatar));
    }

    override addToMention(userId: Id, name: string, avatar?: string): void {
      this.addToBox("#postMentions", memberChoice(userId, name, avatar));
      this.mentionsChange();
    }

    /** Adds a hashtag. The word comes from a typed text, so characters after it, such as a comma, are cut off. */
    override addToHashtags(word: string): void {
      // The pattern needs at least three characters, and one after the first that is not a digit.
      // "tea-time," gives "tea-time", while "ab" and "2024" give no tag.
      const [tag] = /^[a-z\d]+[a-z\-._]+[a-z\d_]+/i.exec(word) ?? [];
      if (tag) this.addToBox("#postHashtags", hashtagChoice(tag));
    }

    // Notifications

    override handleNotifyAll(): void {
      const room = ZELTO.loops.get(this.curLoopId)?.attributes;
      this.$("#notificationSection").toggle(Boolean(room));
      if (!room) return;
      this.$("#roomInfo").text(`${decoded(room.name)} is a ${room.visibility} room`);
      // Only a draft in a room that permits it can notify everyone. Otherwise silence is the one
      // option left.
      const isFree = Boolean(room.can_loop_notify) && this.isDraft();
      this.$("#notifyAll, #notifyNormally").toggle(isFree);
      // As the only option, "silence" is a check box, which can be cleared again.
      const silence = this.$("#notifySilenceCheck").attr("type", isFree ? "radio" : "checkbox");
      // Setting the property fires no change event, so the message is updated by hand below. This
      // runs again with each redraw of the form, and a free choice then returns to normal.
      if (isFree) this.$("#notifyNormallyCheck").prop("checked", true);
      // The option may still be chosen from the room before.
      this.updateNotifyMessage(silence.is(":checked") ? "silence" : this.usualNotice());
    }

    private isDraft(): boolean {
      // A new post has no status yet and counts as a draft.
      return (this.model.get("status") ?? "draft") === "draft";
    }

    private usualNotice(): Notice {
      return this.isDraft() ? "normal" : "postPublished";
    }

    handleNotificationChecks({ target }: JQuery.TriggeredEvent): void {
      const notices: Record<string, Notice> = { notifyAllCheck: "all", notifySilenceCheck: "silence" };
      // Clearing the check box, or picking the normal option, which has no entry in the table,
      // leads back to the usual notice.
      this.updateNotifyMessage((target.checked && notices[target.id]) || this.usualNotice());
    }

    mentionsChange(): void {
      // The notice stays the same, but its text depends on whether there are mentions.
      this.updateNotifyMessage(this.lastNotificationType);
    }

    private updateNotifyMessage(notice: Notice): void {
      this.lastNotificationType = notice;
      const text = notifyMessage(notice, {
        room: ZELTO.loops.get(this.curLoopId)?.attributes ?? {},
        subscribers: this.model.get("members_subscribed_to_post"),
        hasMentions: Boolean(this.$("#postMentions").val()),
      });
      this.$("#notifyConditionalMessage").text(text);
    }
  };
