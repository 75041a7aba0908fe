import { DraftSaver } from "app/_classes/DraftSaver";
import type { Mixable } from "app/_classes/mixins";
import { patientRequest } from "app/_helpers/patientRequest";
import { isRefusal } from "app/_helpers/ServiceError";
import { stopTweens, tween } from "app/_helpers/tween";
import { saveInTime } from "app/_helpers/unsaved";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import type { Flag } from "app/types/flags";
import type { FieldEntry, PostContent } from "app/types/posts";
import { pickBy } from "es-toolkit";
import { findLostPost, rememberLostPost } from "./lostPosts";
import type { PostEditViewBase } from "./PostEditViewBase";
import { changesSince, type PostSaveBody, type Writing } from "./PostSaveBody";

/** Milliseconds from the first change to its save, and from one look for changes to the next. */
const firstAfter = 6000;
const thenEvery = 10_000;

const t = (key: string) => ZELTO.___.t(key);

const placeOf = ({ loop_id, folder_id }: Pick<PostSaveBody, "loop_id" | "folder_id">) => ({
  loop_id: Number(loop_id),
  folder_id: Number(folder_id),
});

/** What the service has of each post that was written here. */
const saved = new WeakMap<Post, Partial<PostSaveBody>>();

/** Saves the post while it is written. */
export const withSaving = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    declare saver: DraftSaver<Writing>;

    override begin(): void {
      super.begin();
      const collect = () => this.collect();
      const send = (writing: Writing, id?: number) => this.sendPost(writing, id);
      this.saver = new DraftSaver({ collect, send, firstAfter, thenEvery });
      saveInTime(() => {
        this.hearOpenField();
        return this.saver.save();
      });
    }

    /** A field tells of its change only when it is left. */
    private hearOpenField(): void {
      const field = document.activeElement;
      if (!(field instanceof HTMLInputElement) || !this.el.contains(field)) return;
      if (field.value !== field.defaultValue) field.dispatchEvent(new Event("change", { bubbles: true }));
    }

    override markDirty(delay?: number): void {
      if (!this.model) return;
      this.dirty = true;
      this.saver.change(delay);
    }

    override keepUnsent(): void {
      this.hearOpenField();
      const { model: post } = this;
      const readAgain = () => this.readAgain(post);
      if (this.dirty) {
        this.keepTyped();
        // What could not be saved has been said.
        this.saver.leave().then(readAgain, () => {});
      } else if (this.fetch) {
        readAgain();
      }
    }

    override readAgain(post: Post): void {
      post.fetch({ success: () => ZELTO.hooks.trigger("postEdit", "fetchedPost", post.id) });
    }

    /** Whoever opens the post again before the service has it finds his own words. */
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

    /** A draft without a room stands where the next post of its form would. */
    private placeToSave(form: number, status: PostSaveBody["status"]): Pick<PostSaveBody, "loop_id" | "folder_id"> {
      if (this.isProfile()) return { loop_id: null, folder_id: 0 };
      const place = { loop_id: this.curLoopId, folder_id: this.folderToSave() };
      if (status !== "draft" || this.isPM || this.curLoopId) return place;
      const folder = ZELTO.forms.firstLoopFolderForForm(form);
      return folder ? { loop_id: Number(folder.get("loop_id")), folder_id: Number(folder.id) } : place;
    }

    /** While none is chosen, the last one keeps the draft. */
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
      if (!saved.has(this.model)) saved.set(this.model, this.saveBody("draft"));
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
      try {
        const post_id = await this.store(writing, id);
        saved.set(post, body);
        if (isVisible) post.set({ post_id, status: "visible", draft: null, ...placeOf(body) });
        else if (id === undefined) post.set({ post_id, ...placeOf(body) });
        if (isHere()) this.setSaving(2);
        if (!isVisible) ZELTO.hooks.trigger("postEdit", "saveCalled", post_id);
        return post_id;
      } catch (failure) {
        if (isHere()) {
          this.setSaving(0);
          this.unlockSaveTakeover();
        }
        errorMsg(t("error_saving"));
        throw failure;
      }
    }

    /** Creates the post, or updates what has changed. Publishing sends all of it. */
    private async store(writing: Writing, id?: number): Promise<number> {
      const { post, address, body } = writing;
      const lost = id === undefined ? await findLostPost(post) : undefined;
      const known = id ?? lost?.id;
      if (known === undefined) return this.createPost(writing);
      if (lost) saved.set(post, lost.body);
      const isWhole = body.status === "visible" && lost?.body.status !== "visible";
      const changes = isWhole ? body : changesSince(body, saved.get(post) ?? {});
      if (changes) await patientRequest("PATCH", `${address}/${known}`, changes);
      return known;
    }

    private async createPost(writing: Writing): Promise<number> {
      const { mentions, ...body } = writing.body;
      const record = { ...writing.post.attributes, ...body, ...(mentions && { mentions }) };
      const asked = Date.now();
      try {
        const { post_id } = await patientRequest<{ post_id: number }>("POST", writing.address, record);
        return post_id;
      } catch (failure) {
        if (!isRefusal(failure)) rememberLostPost({ ...writing, asked });
        throw failure;
      }
    }

    /** 1: on its way, 2: saved, which is said until the next key; 0: neither. */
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
