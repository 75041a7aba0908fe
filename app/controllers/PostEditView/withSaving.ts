import { readWords, type Saving } from "app/_classes/Manuscript/Manuscript";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { lackOfRight } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { stopTweens, tween } from "app/_helpers/tween";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import type { Flag } from "app/types/flags";
import type { FieldEntry, PostContent } from "app/types/posts";
import { editionOfEdit } from "./editions";
import type { PostEditViewBase } from "./PostEditViewBase";
import type { PostSaveBody } from "./PostSaveBody";
import { editionOf, foundIn, type PostDesk, type PostWords, postDesks } from "./postDesks";
import { wordsOf } from "./words";

/** Texts that were published from this page, and the time of the text that others read as the record had it then. */
const publishedHere = new WeakMap<Post, { edition: number | undefined; texts: string[] }>();

/** Saves the post while it is written. What becomes of the text is decided by the post's desk. */
export const withSaving = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      // Fields tell of a change only when they are left, so typing is heard as well.
      const hearTyping = () => this.trayOpened && this.markDirty();
      return { ...super.handlers(), "input #postEditorMain": hearTyping };
    }

    override markDirty(delay?: number): void {
      if (!this.model) return;
      this.dirty = true;
      this.desk?.change(delay);
    }

    override waitingDesk(): PostDesk | undefined {
      const { id } = this.model;
      return id === undefined ? undefined : postDesks.find((desk) => looselyEqual(desk.id, id));
    }

    override openDesk(waiting?: PostDesk): void {
      const desk = waiting ?? this.beginDesk();
      if (!desk.manuscript.hasNews) this.noteFound(desk);
      this.desk = desk;
      this.follow(desk);
      desk.open();
    }

    /** Remembers what the author finds. The desk may still have an earlier request of theirs, about an older post. */
    private noteFound({ sheet }: PostDesk): void {
      const { published, model } = this;
      const shown = foundIn(this.collect());
      const changed = Object.keys(published).filter((name) => published[name] !== shown[name]);
      Object.assign(sheet, { found: { ...shown, ...published }, changed });
      const { edition } = sheet;
      if (edition !== undefined && model.get("status") === "visible") {
        sheet.edition = Math.max(edition, editionOf(model.attributes) ?? 0);
      }
    }

    private beginDesk(): PostDesk {
      const words = this.collect();
      const { attributes } = this.model;
      const { post_id: id, status } = attributes;
      if (id === undefined) return postDesks.begin(words);
      const stored = editionOf(attributes);
      const edition = (status === "edit_draft" ? editionOfEdit(id) : undefined) ?? stored;
      // The record still has the old time if the post was not read again since it was published here.
      const own = publishedHere.get(this.model);
      const published = own && own.edition === stored ? own.texts : [];
      const isPublic = status !== "draft";
      return postDesks.begin(words, { id, edition, isPublic, published, savings: [readWords(words)] });
    }

    /** Hears of the post also after the tray was closed, or has got another one. */
    private follow(desk: PostDesk): void {
      const { model: post } = this;
      const isHere = () => this.desk === desk;
      desk.listener = {
        collect: () => this.collect(),
        lastWords: () => this.hearOpenField(),
        sending: ({ isPublic }) => {
          ZELTO.hooks.trigger("postEdit", "saving", desk.id, isPublic);
          if (isHere()) this.setSaving(1);
        },
        saved: (saving) => {
          this.updateRecord(post, desk, saving);
          if (!isHere()) return;
          this.setSaving(2);
          if (desk.sheet.isPublic) this.editing = true;
        },
        failed: (failure, isFirst) => {
          if (isHere()) this.setSaving(0);
          if (!isFirst && !this.publishing) return;
          errorMsg(lackOfRight(failure) ?? t("error_saving"));
          // The chosen folder may have been deleted meanwhile. Then the member has to choose another one.
          const room = isHere() && ZELTO.loops.get(this.curLoopId);
          if (room) ZELTO.loops.renewFolders(room);
        },
      };
    }

    private updateRecord(post: Post, desk: PostDesk, { words: { body }, isPublic, isNew }: Saving<PostWords>): void {
      const { id: post_id } = desk;
      if (isNew || isPublic) {
        post.set({ post_id, loop_id: Number(body.loop_id), folder_id: Number(body.folder_id) });
      }
      if (!isPublic) {
        ZELTO.hooks.trigger("postEdit", "saveCalled", post_id);
        return;
      }
      post.set({ status: "visible", draft: null });
      publishedHere.set(post, { edition: editionOf(post.attributes), texts: desk.sheet.published });
    }

    /** Lets the field that has the focus tell of its change, which it would otherwise do only when it is left. */
    private hearOpenField(): void {
      const field = document.activeElement;
      if (!(field instanceof HTMLInputElement) || !this.el.contains(field)) return;
      if (field.value !== field.defaultValue) field.dispatchEvent(new Event("change", { bubbles: true }));
    }

    override keepUnsent(): void {
      const { desk, model: post, fetch } = this;
      if (!desk) return;
      desk.takeLastWords();
      const hasNews = desk.manuscript.hasNews;
      // Members who open the post again before it is saved find what they have typed.
      if (hasNews) this.showTyped(post, desk);
      // From now on the tray shows another post, or none.
      const { collect, lastWords, ...listener } = desk.listener;
      this.desk = undefined;
      let mustRead = hasNews || Boolean(fetch);
      const rested = () => {
        if (mustRead) this.readAgain(post);
        mustRead = false;
      };
      desk.listener = { ...listener, rested };
      // Who empties a post that the service refuses has given it up.
      if (desk.sheet.isRefused && !wordsOf(desk.sheet.words.body)) void desk.discard();
      else desk.close();
    }

    override showTyped(post: Post, { sheet }: PostDesk): void {
      const { typed } = sheet.words;
      post.set(sheet.isPublic ? { draft: typed } : typed);
    }

    override readAgain(post: Post): void {
      if (post.id) post.fetch({ success: () => ZELTO.hooks.trigger("postEdit", "fetchedPost", post.id) });
    }

    // What is saved

    override collect(): PostWords {
      return {
        address: this.isPM ? "/private_posts" : "/posts",
        body: this.saveBody(),
        ...(this.isProfile() && { names: this.typedNames(), member: this.model.get("user_id") }),
        place: { curLoopId: this.curLoopId, curFolderId: this.curFolderId },
        typed: this.typedText(),
        isUntouched: !this.dirty,
      };
    }

    private typedText(): PostWords["typed"] {
      const entries = this.fields.map((editor): [string, FieldEntry] => {
        const { name } = editor.options.settings;
        return [name, { name, value: editor.typedValue() }];
      });
      const content = { ...this.model.get("content") } as PostContent;
      content.form = { ...content.form, ...Object.fromEntries(entries.filter(([, { value }]) => value !== undefined)) };
      const mentioned = this.audience["#postMentions"];
      if (mentioned) content.mentions = mentioned.map(({ id, text }) => ({ user_id: Number(id), alias: text }));
      content.tags = String(this.$("#postHashtags").val() ?? "")
        .split(",")
        .filter(Boolean);
      return { title: this.typedTitle(), content };
    }

    private saveBody(): PostSaveBody {
      const form_id = Number(this.model.get("form_id"));
      const text = (box: string) => String(this.$(box).val() ?? "");
      const isChosen = (box: string): Flag => (this.$(box).is(":visible:checked") ? 1 : 0);
      const chosenOption = (picker: string) => this.$(`${picker} option:selected`).html();
      return {
        ...this.placeToSave(form_id),
        form_id,
        loop_mention: isChosen("#notifyAllCheck"),
        loop_silence: isChosen("#notifySilenceCheck"),
        form_type_name: ZELTO.forms.get(form_id)?.get("form_type_name") ?? "",
        folder_name: chosenOption("#postEditToFolder"),
        loop_name: chosenOption("#postEditToLoops"),
        tags: text("#postHashtags"),
        title: this.typedTitle(),
        ...(this.isPM && { users: text("#postPMTo") }),
        mentions: text("#postMentions"),
        ...(this.publishing ? this.valuesToPublish() : ZELTO.vexEditor.getCodeContents(this.fieldValues())),
      };
    }

    private typedTitle(): string {
      if (!this.isProfile()) return String(this.$("#postEditTitle").val() ?? "");
      const { first_name, last_name } = this.typedNames();
      return `${first_name} ${last_name}`.trim();
    }

    /** The room and folder to save. A draft without a room gets the first ones that take posts of its form. */
    private placeToSave(form: number): Pick<PostSaveBody, "loop_id" | "folder_id"> {
      if (this.isProfile()) return { loop_id: null, folder_id: 0 };
      const place = { loop_id: this.curLoopId, folder_id: this.folderToSave() };
      if (this.publishing || this.editing || this.isPM || this.curLoopId) return place;
      const folder = ZELTO.forms.firstLoopFolderForForm(form);
      return folder ? { loop_id: Number(folder.get("loop_id")), folder_id: Number(folder.id) } : place;
    }

    /** The chosen folder. While none is chosen, the draft is saved in the last one that is offered. */
    private folderToSave(): number {
      const picker = this.$("#postEditToFolder");
      return Number(picker.val()) || Number(picker.find("option").last().val()) || this.curFolderId || 0;
    }

    private valuesToPublish(): Record<string, unknown> {
      ZELTO.vexEditor.syncTextAreas();
      return ZELTO.vexEditor.cleanPublish(this.fieldValues());
    }

    private fieldValues(): Record<string, unknown> {
      const values = this.fields.map((editor) => [editor.options.settings.name, editor.val()]);
      return Object.fromEntries(values.filter(([, value]) => value !== undefined));
    }

    /** 1: being saved, 2: saved, which fades out after the next key, 0: neither. */
    setSaving(state: 0 | 1 | 2): void {
      const [note] = this.$("#postSavingNote");
      if (!note) return;
      stopTweens(note);
      note.style.opacity = "1";
      note.textContent = state ? t(state === 1 ? "saving" : "saved") : "";
      this.$el.off("keydown.savingNote");
      if (state < 2) return;
      const empty = () => this.setSaving(0);
      this.$el.one("keydown.savingNote", () => void tween(note, 2, { opacity: 0 }, { onComplete: empty }));
    }
  };
