import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { history } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";
import { keepTabInTray } from "app/_helpers/keepTabInTray";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { decodeEntities } from "app/_helpers/y/format";
import { DESKTOP, flags, MOBILE } from "app/_helpers/y/platform";
import { Post } from "app/_models/Post";
import type { Post as PostRecord } from "app/types/posts";
import { foundByEdit } from "./editions";
import { printsOf, valuesOf, withPresentValues } from "./othersValues";
import type { Id, NewPostOptions, PostEditViewBase } from "./PostEditViewBase";
import type { PostDesk } from "./postDesks";

const decoded = decodeEntities();

/** Places with a positive number are rooms. All others count as no room, which is 0. */
const roomOrNone = (id: unknown) => Math.max(0, Number(id) || 0);

/** Opening a post in the tray, closing it, and its tabs. */
export const withTray = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "keydown #postEditTrayBox": keepTabInTray,
        "tap #postEditClose": this.closeEditor,
        "tap #postEditTab": this.minMaxTray,
        "tap #postTab": this.openPostTab,
        "tap #pmTab": this.openPMTab,
        "tap #loopTab": this.openLoopTab,
        "tap #postSavingNote": this.preview,
        "tap #seeMembers": this.seeMembers,
        "tap #editorJoinRoom": this.goToRooms,
        "change #postEditTitle": this.takeTitle,
        // The form may be drawn anew while the title is typed.
        "input #postEditTitle": this.takeTitle,
      };
    }

    // Opening

    override loadEditorNew(isPrivate?: unknown, { setLoopId, fromContactButton = 0 }: NewPostOptions = {}): void {
      if (this.isMinimised()) {
        this.toggleTray(1);
        return;
      }
      if (ZELTO.forms.formsAllowedToCreate().length === 0) {
        this.$("#postTab").hide();
        errorMsg(t("error_create_posts"));
        if (this.trayOpened) this.closeEditor();
        return;
      }
      if (ZELTO.loops.length === 0) {
        this.openOnlyLoopTab();
        this.offerRooms();
        return;
      }
      this.keepUnsent();
      this.resetEditor();
      this.model = ZELTO.posts.add(new Post({ status: "draft", content: [] as never }));
      this.fromContactButton = fromContactButton;
      this.isPM = isPrivate ? 1 : 0;
      this.editing = false;
      const privateRoom = this.choosePlace(setLoopId);
      this.loadEditor();
      this.showBanner("");
      if (privateRoom) ZELTO.privateMessages.loadInPMppl(privateRoom);
      // On touch screens the keyboard would come up over the choice of a room.
      if (flags.device === DESKTOP) this.$("#postEditTitle").get(0)?.focus({ preventScroll: true });
    }

    /** Members who are in no room cannot post, and are offered rooms. A plug-in may have filled the page already. */
    private offerRooms(): void {
      const page = this.$("#loopEditor");
      if (page.is(":empty")) {
        page.html(
          String(html`<button type="button" id="editorJoinRoom" class="button">${t("home_join_loop")}</button>`),
        );
      }
    }

    private goToRooms(): void {
      this.closeEditor();
      ZELTO.appRouter.navigate("/loops?public=1", { trigger: true });
    }

    /**
     * Chooses the given room, or the one that the member is in. Chats and rooms of private messages take no posts. A
     * room of private messages is returned, because its members become the recipients.
     */
    private choosePlace(room?: Id): Id | undefined {
      const { currentLoop, currentFolder } = ZELTO.appRouter;
      this.curLoopId = roomOrNone(room || currentLoop);
      this.curFolderId = roomOrNone(currentFolder);
      const { visibility = "public" } = ZELTO.loops.get(this.curLoopId)?.attributes ?? {};
      if (!["public", "private"].includes(visibility)) {
        this.curLoopId = 0;
        this.curFolderId = 0;
        return visibility === "private_posts" ? currentLoop : undefined;
      }
      if (ZELTO.routes.lastRoute === "calendarView") this.chooseCalendar();
      return undefined;
    }

    private chooseCalendar(): void {
      const events = ZELTO.forms.formTypeLikeExists("event") || [];
      const [folder] = events.flatMap((form) => ZELTO.folders.foldersWithFormId(form.id as number));
      if (!folder) return;
      this.curLoopId = folder.get("loop_id") ?? 0;
      this.curFolderId = Number(folder.id);
    }

    override loadEditorExisting(postId: Id, _post?: unknown, bannerTitle = t("edit_post")): void {
      if (looselyEqual(this.curPostId, postId)) {
        this.toggleTray(1);
        this.showBanner(bannerTitle);
        return;
      }
      const post = ZELTO.posts.get(postId);
      if (!post) return;
      this.keepUnsent();
      this.resetEditor();
      this.model = post;
      const waiting = this.waitingDesk();
      // The record may have been read since, without these words.
      if (waiting?.manuscript.hasNews) this.showTyped(post, waiting);
      // Fields are read differently in published posts.
      this.editing = post.get("status") !== "draft";
      // The member's unpublished edit, which others cannot see yet.
      const { draft, form_id = 0 } = post.attributes;
      if (draft?.content && !waiting?.manuscript.hasNews) {
        this.published = printsOf(valuesOf(post.attributes), form_id);
        post.set(withPresentValues(post.attributes, foundByEdit(Number(postId))));
      } else if (draft?.content) {
        post.set(draft as Partial<PostRecord>);
      }
      const { loop_id = 0, title = "", loop_visibility, status } = post.attributes;
      Object.assign(this, { curLoopId: loop_id, curFolderId: this.folderOf(post), title: decoded(title) });
      // The record has a folder even if none was chosen.
      if (status === "draft") Object.assign(this, waiting?.sheet.words.place);
      this.isPM = loop_visibility === "private_posts" ? 1 : 0;
      this.loadEditor();
      this.showBanner(bannerTitle);
    }

    /** Drafts are saved in any folder until one is chosen, so a folder for another form does not count. */
    private folderOf({ attributes: { folder_id = 0, form_id } }: Post): number {
      const folder = ZELTO.folders.get(folder_id);
      return folder && !looselyEqual(folder.get("form_id"), form_id) ? 0 : folder_id;
    }

    /** Shows a title in place of the tabs. With an empty title the tabs are shown. */
    private showBanner(title: string): void {
      this.$("#postTabBanner").toggleClass("hidden", !title).text(title);
      this.$(".postTabs").css("display", "").toggleClass("hidden", Boolean(title));
    }

    /** Shows the post. `waiting` is the desk of a post whose last words the service does not have yet. */
    private loadEditor(waiting = this.waitingDesk()): void {
      this.dirty = Boolean(waiting?.manuscript.hasNews);
      this.fetch = false;
      this.takeAtoms();
      // The rich-text editor chooses its tools by its width, and has none in a hidden tray.
      this.$el.add(this.$("#postEditTrayBox")).show();
      this.loadEditorForm(this.firstForm(), 1);
      this.toggleTray(1);
      this.openDesk(waiting);
      this.$(".scrollablePadB").scrollTop(0);
    }

    override openWords(desk: PostDesk): void {
      const { words, isRefused } = desk.sheet;
      const { address, body, typed } = words;
      const { place = { curLoopId: Number(body.loop_id), curFolderId: Number(body.folder_id) } } = words;
      this.resetEditor();
      this.model = ZELTO.posts.add(new Post({ status: "draft", form_id: Number(body.form_id), ...typed }));
      Object.assign(this, { isPM: address === "/private_posts" ? 1 : 0, editing: false, title: typed.title });
      // The service may have refused the room.
      if (!isRefused) Object.assign(this, place);
      this.loadEditor(desk);
      this.showBanner("");
    }

    /**
     * A new post begins with a form that its room has folders for. Where only administrators post, the others start a
     * discussion.
     */
    private firstForm(): Id {
      const { form_id } = this.model.attributes;
      if (form_id) return form_id;
      const room = ZELTO.loops.get(this.curLoopId)?.attributes;
      const { user_id = 0 } = ZELTO.store.getState().userSettings;
      const isClosed = room?.visibility === "private" && room.only_admin_can_create_posts;
      if (isClosed && !ZELTO.loops.isAdminOfCurrentLoop(user_id)) return ZELTO.forms.getDiscussionId() ?? 0;
      const form = this.getFormId() ?? 0;
      return ZELTO.folders.firstFormTypeInLoop(this.curLoopId, form) || form;
    }

    takeTitle(): void {
      this.title = String(this.$("#postEditTitle").val());
      this.markDirty();
    }

    // Closing

    override closeEditor(): void {
      this.keepUnsent();
      super.closeEditor();
      this.resetEditor();
      this.$("#loopEditor").hide();
      ZELTO.hooks.trigger("postEdit", "closed");
    }

    override resetEditor(): void {
      super.resetEditor();
      for (const editor of new Set([...this.fields, ...this.fileFields.values()])) editor.cleanup();
      this.fileFields.clear();
      this.stopPublishing();
      this.desk = undefined;
      Object.assign(this, { fields: [], published: {}, curLoopId: 0, curFolderId: 0, title: "" });
      Object.assign(this, { isPM: 0, fromContactButton: 0, dirty: false, fetch: false, hasCover: false });
      this.typed.clear();
      this.setCoverOnPublish = () => {};
      this.$("#postTypeId").val("0");
      ZELTO.hooks.trigger("postEdit", "reset");
    }

    /** Minimises the tray with the post in it, or opens it again. */
    minMaxTray(): void {
      if (!this.trayOpened) {
        this.toggleTray(1);
        return;
      }
      this.slide(false, flags.device !== MOBILE);
      void this.refreshPage();
    }

    /** Saves the post, and if its page is open beside the tray, draws that page anew. */
    private async refreshPage(): Promise<void> {
      // Only a post that has an id can be opened again as it was.
      await this.desk?.save().catch(() => {});
      const address = `posts/${this.curPostId}`;
      if (history.fragment === address) ZELTO.appRouter.navigate(address, { trigger: true, replace: true });
    }

    /** Shows the post as its readers will see it, beside the list of drafts. */
    preview(): void {
      if (!this.curPostId || flags.device === MOBILE) {
        errorMsg(t("error_try_again"));
        return;
      }
      ZELTO.appRouter.moveToLoop("drafts");
      ZELTO.appRouter.navigate(`/posts/${this.curPostId}`, { trigger: true });
    }

    seeMembers(): void {
      const room = this.curLoopId;
      if (flags.device === MOBILE) this.minMaxTray();
      ZELTO.appRouter.navigate(`/loops/${room}/members?q=`, { trigger: true });
    }

    // Tabs

    openPostTab(): void {
      this.isPM = 0;
      this.openPTab();
    }

    openPMTab(): void {
      this.isPM = 1;
      this.openPTab();
    }

    override openPTab(): void {
      const isProfile = this.isProfile();
      this.selectTab(this.isPM ? "#pmTab" : "#postTab");
      this.$("#postEditClose").attr("title", "Save & Close");
      this.$("#postEditorMain").show();
      this.$("#postEditorTop, .postSpecific, #loopPostStuff").toggle(!isProfile);
      this.$("#profileEditorTop").toggle(isProfile);
      this.$("#loopEditor, #postEditFormType, #pmPostStuff").hide();
      this.$("#loopTab").toggle(!this.editing);
      if (this.model && !isProfile) this.switchForm();
    }

    /** Draws the form for private messages, or the post's former form again. */
    private switchForm(): void {
      const privateForm = ZELTO.appSettings?.private_message_form_id ?? 0;
      const isPrivateForm = looselyEqual(this.model.get("form_id"), privateForm);
      if (this.isPM) {
        if (!isPrivateForm) {
          this.previousFormId = this.model.get("form_id") ?? 0;
          this.loadEditorForm(privateForm, 0);
        }
        this.$("#loopPostStuff, #mentionOptions").hide();
        this.$("#pmPostStuff").show();
        this.initPMTo();
      } else if (isPrivateForm) {
        this.loadEditorForm(this.previousFormId, 0);
      }
    }

    openLoopTab(): void {
      this.selectTab("#loopTab");
      this.$("#postEditClose").attr("title", "");
      this.$("#postEditorTop, #loopTab, #loopEditor").show();
      this.$("#postEditFormType, #postEditorMain").hide();
    }

    override openOnlyLoopTab(): void {
      this.toggleTray(1);
      this.openLoopTab();
      this.$(".postTabs").toggleClass("hidden", !this.model);
    }

    private selectTab(tab: string): void {
      this.$(".tabSelected").removeClass("tabSelected");
      this.$(tab).addClass("tabSelected");
    }
  };
