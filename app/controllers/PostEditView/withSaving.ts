import { DraftSaver } from "app/_classes/DraftSaver";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { patientRequest } from "app/_helpers/patientRequest";
import { isRefusal } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { stopTweens, tween } from "app/_helpers/tween";
import { saveInTime } from "app/_helpers/unsaved";
import { errorMsg } from "app/_helpers/y/feedback";
import { Post } from "app/_models/Post";
import type { Flag } from "app/types/flags";
import type { FieldEntry, PostContent } from "app/types/posts";
import { debounce, delay, pickBy } from "es-toolkit";
import { deliverKept, forgetPost, keepPost, keysOfKept, knownOf } from "./keptPosts";
import { findLostPost } from "./lostPosts";
import type { PostEditViewBase } from "./PostEditViewBase";
import { changesSince, type PostSaveBody, type Writing } from "./PostSaveBody";
import { rememberPublished, rememberPublishing, settlePublished } from "./publishedSince";
import { wordsOf } from "./words";

/** Milliseconds from the first change to its save, and from then on between two saves. */
const firstAfter = 6000;
const thenEvery = 10_000;

/** Milliseconds without a key after which the words are stored in this window. */
const pause = 300;
const keepInPause = debounce((keep: () => void) => keep(), pause);

const placeOf = ({ loop_id, folder_id }: Pick<PostSaveBody, "loop_id" | "folder_id">) => ({
  loop_id: Number(loop_id),
  folder_id: Number(folder_id),
});

/** What the service has of each post that was written here. */
const saved = new WeakMap<Post, Partial<PostSaveBody>>();

function rememberBody(post: Post, body: PostSaveBody): void {
  saved.set(post, body);
  Object.assign(knownOf(post), { sent: [wordsOf(body)], lost: undefined, hasFailed: false });
}

/** Closed posts whose last words the service does not have yet. */
const leaving = new WeakSet<Post>();

/** Saves the post while it is written. */
export const withSaving = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    declare saver: DraftSaver<Writing>;

    override handlers(): Handlers {
      // Fields tell of a change only when they are left, so typing is heard as well.
      const hearTyping = () => keepInPause(() => this.trayOpened && this.keepWords(true, true));
      return { ...super.handlers(), "input #postEditorMain": hearTyping };
    }

    override begin(): void {
      super.begin();
      const collect = () => this.collect();
      const send = (writing: Writing, id?: number) => this.sendPost(writing, id);
      this.saver = new DraftSaver({ collect, send, firstAfter, thenEvery });
      saveInTime((isLastChance) => {
        this.hearOpenField();
        this.keepWords();
        return isLastChance ? this.saver.saveAtOnce() : this.saver.save();
      });
      void this.bringBack();
    }

    /** Lets the field that has the focus tell of its change, which it would otherwise do only when it is left. */
    private hearOpenField(): void {
      const field = document.activeElement;
      if (!(field instanceof HTMLInputElement) || !this.el.contains(field)) return;
      if (field.value !== field.defaultValue) field.dispatchEvent(new Event("change", { bubbles: true }));
    }

    override markDirty(delay?: number): void {
      if (!this.model) return;
      this.dirty = true;
      this.saver.change(delay);
      keepInPause(() => this.keepWords());
    }

    /** Stores what the service does not have yet, so that it outlives the page. */
    private keepWords(isOpen = true, isChanged = this.saver.isChanged): void {
      if (isChanged) keepPost(this.collect(), this.saver.id, isOpen);
    }

    /**
     * Sends what the last page could not save, and opens the post that was in the tray. If the member is already
     * writing something else, that post waits among their drafts.
     */
    private async bringBack(keys = keysOfKept()): Promise<void> {
      try {
        const id = await deliverKept(keys);
        if (id === undefined || this.trayOpened) return;
        const post = ZELTO.posts.add(new Post({ post_id: id }));
        post.fetch({ success: () => this.trayOpened || this.loadEditorExisting(id) });
      } catch (failure) {
        if (isRefusal(failure)) {
          errorMsg(t("error_saving"));
          return;
        }
        await delay(thenEvery);
        await this.bringBack(keys);
      }
    }

    override keepUnsent(): void {
      this.hearOpenField();
      const { model: post } = this;
      const readAgain = () => this.readAgain(post);
      if (this.dirty || this.saver.isChanged) {
        this.keepWords(false);
        this.keepTyped();
        leaving.add(post);
        // A failure is not handled here, because the member was already told.
        this.saver.leave().then(
          () => {
            leaving.delete(post);
            // The member may have opened the post again and changed it.
            if (this.model !== post || !this.saver.isChanged) forgetPost(post);
            readAgain();
          },
          () => {},
        );
      } else if (post && !leaving.has(post)) {
        forgetPost(post);
        if (this.fetch) readAgain();
      }
    }

    override readAgain(post: Post): void {
      post.fetch({ success: () => ZELTO.hooks.trigger("postEdit", "fetchedPost", post.id) });
    }

    /** Puts the typed texts into the post's record, for members who open the post again before it is saved. */
    private keepTyped(): void {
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
      const text = { title: this.typedTitle(), content };
      this.model.set(this.editing ? { draft: text } : text);
    }

    // What is saved

    collect(status = this.statusOfDraft()): Writing {
      const address = this.isPM ? "/private_posts" : "/posts";
      const names = this.isProfile() ? this.typedNames() : undefined;
      return { post: this.model, address, body: this.saveBody(status), ...(names && { names }) };
    }

    private statusOfDraft(): PostSaveBody["status"] {
      return this.editing ? "edit_draft" : "draft";
    }

    private saveBody(status: PostSaveBody["status"]): PostSaveBody {
      const form_id = Number(this.model.get("form_id"));
      const text = (box: string) => String(this.$(box).val() ?? "");
      const isChosen = (box: string): Flag => (this.$(box).is(":visible:checked") ? 1 : 0);
      const chosenOption = (picker: string) => this.$(`${picker} option:selected`).html();
      return {
        ...this.placeToSave(form_id, status),
        form_id,
        loop_mention: isChosen("#notifyAllCheck"),
        loop_silence: isChosen("#notifySilenceCheck"),
        form_type_name: ZELTO.forms.get(form_id)?.get("form_type_name") ?? "",
        folder_name: chosenOption("#postEditToFolder"),
        loop_name: chosenOption("#postEditToLoops"),
        tags: text("#postHashtags"),
        status,
        title: this.typedTitle(),
        ...(this.isPM && { users: text("#postPMTo") }),
        mentions: text("#postMentions"),
        ...(status === "visible" ? this.valuesToPublish() : ZELTO.vexEditor.getCodeContents(this.fieldValues())),
      };
    }

    private typedTitle(): string {
      if (!this.isProfile()) return String(this.$("#postEditTitle").val() ?? "");
      const { first_name, last_name } = this.typedNames();
      return `${first_name} ${last_name}`.trim();
    }

    /** The room and folder to save. A draft without a room gets the first ones that take posts of its form. */
    private placeToSave(form: number, status: PostSaveBody["status"]): Pick<PostSaveBody, "loop_id" | "folder_id"> {
      if (this.isProfile()) return { loop_id: null, folder_id: 0 };
      const place = { loop_id: this.curLoopId, folder_id: this.folderToSave() };
      if (status !== "draft" || this.isPM || this.curLoopId) return place;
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

    // Saving

    override rememberSaved(): void {
      rememberPublished(this.model);
      // If the last words of this post still wait to be sent, the service does not have what the tray shows.
      if (!this.saver.isTakenOver || !saved.has(this.model)) rememberBody(this.model, this.saveBody("draft"));
    }

    /** Saves what is in the tray as an edit, because the post was published elsewhere meanwhile. */
    goOnAsEdit(): void {
      saved.delete(this.model);
      this.editing = true;
      this.loadEditorExisting(this.curPostId);
      this.markDirty();
      // If it fails, the member is told, and it is sent again later.
      this.saver.save().catch(() => {});
    }

    private async sendPost(writing: Writing, id?: number): Promise<number> {
      const { post, body, names } = writing;
      const isVisible = body.status === "visible";
      const isHere = () => this.model === post;
      ZELTO.hooks.trigger("postEdit", "saving", id, isVisible);
      if (isHere()) this.setSaving(1);
      if (names && body.title !== saved.get(post)?.title) {
        ZELTO.profiles.saveSettings(post.get("user_id") ?? 0, pickBy(names, Boolean));
      }
      if (isVisible) rememberPublishing(writing);
      try {
        const post_id = await this.store(writing, id);
        rememberBody(post, body);
        if (isVisible) post.set({ post_id, status: "visible", draft: null, ...placeOf(body) });
        else if (id === undefined) post.set({ post_id, ...placeOf(body) });
        if (isHere()) this.setSaving(2);
        if (isHere() && !this.saver.isChanged) forgetPost(post);
        if (!isVisible) ZELTO.hooks.trigger("postEdit", "saveCalled", post_id);
        return post_id;
      } catch (failure) {
        knownOf(post).hasFailed = true;
        if (isHere()) {
          this.keepWords(true, true);
          this.setSaving(0);
          this.unlockSaveTakeover();
        } else {
          keepPost(writing, id, false);
        }
        errorMsg(t("error_saving"));
        throw failure;
      }
    }

    /** Creates the post, or updates what has changed. Publishing sends the whole post. */
    private async store(writing: Writing, id?: number): Promise<number> {
      const { post, address, body } = writing;
      const known = knownOf(post);
      const { lost } = known;
      const found = id === undefined && lost ? await findLostPost(lost) : undefined;
      const post_id = id ?? found;
      if (post_id === undefined) return this.createPost(writing);
      if (found !== undefined && lost) rememberBody(post, lost.body);
      const isWhole = body.status === "visible" && (found === undefined || lost?.body.status !== "visible");
      const changes = isWhole ? body : changesSince(body, saved.get(post) ?? {});
      if (!changes) return post_id;
      known.sent.push(wordsOf(body));
      keepPost(writing, post_id, this.model === post);
      const status = await this.statusToSave(writing, post_id);
      await patientRequest("PATCH", `${address}/${post_id}`, { ...changes, status });
      return post_id;
    }

    /** The post may have been published although no answer said so. Others must then go on reading that text. */
    private async statusToSave({ post, body: { status } }: Writing, id: number): Promise<PostSaveBody["status"]> {
      if (status === "visible") return status;
      const isPublished = settlePublished(post, id).catch(() => false);
      // A hidden page may be closing, so its words do not wait for the answer.
      if (document.hidden || !(await isPublished)) return status;
      if (this.model === post) this.editing = true;
      return "edit_draft";
    }

    private async createPost(writing: Writing): Promise<number> {
      const { post, address } = writing;
      const { mentions, ...body } = writing.body;
      // The record's content may hold typed texts, for members who open the post again. It is not sent.
      const record = { ...post.attributes, content: [], ...body, ...(mentions && { mentions }) };
      const known = knownOf(post);
      known.lost = { address, body: writing.body, asked: Date.now() };
      keepPost(writing, undefined, this.model === post);
      try {
        const { post_id } = await patientRequest<{ post_id: number }>("POST", address, record);
        return post_id;
      } catch (failure) {
        if (isRefusal(failure)) known.lost = undefined;
        // A hidden page may be closing: it gives up its requests, but the service still answers them.
        else if (!document.hidden) known.lost.hasFailed = true;
        throw failure;
      }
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
