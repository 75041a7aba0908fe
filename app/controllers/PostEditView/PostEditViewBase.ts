import type { UploadSettings } from "app/_classes/DropView/settings";
import { focusTitle } from "app/_classes/keyboardPath";
import { type Handlers, View } from "app/_classes/View";
import { tween } from "app/_helpers/tween";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Post } from "app/_models/Post";
import type { Choice } from "app/adapters/selectBox";
import type { AtomList } from "app/controllers/AtomList";
import type { FieldEditBase } from "app/controllers/FieldEdit/FieldEditBase";
import type { Flag } from "app/types/flags";
import type { FieldType } from "app/types/forms";
import type { Notice } from "./notifyMessage";
import type { ProfileNames } from "./PostSaveBody";
import type { PostDesk, PostWords } from "./postDesks";

export type Id = number | string;

export interface NewPostOptions {
  /** The room that is chosen at first. */
  setLoopId?: Id;
  /** 1: after publishing, the member stays where they are. */
  fromContactButton?: Flag;
}

const trayWidth = 600;
const isPhone = () => flags.device === MOBILE;

export interface SaveOptions {
  publish?: unknown;
  /** Reads the post again afterwards. */
  fetch?: unknown;
}

/**
 * The state of the post editor, and the movements of its tray. All fields are declared here, because the rest of the
 * code is loaded later and can only add methods to the same object.
 */
export class PostEditViewBase extends View {
  /** The post in the tray, also after it has been closed. */
  declare model: Post;
  /** Saves the post in the tray. Without a post there is none. */
  desk?: PostDesk | undefined;
  curLoopId = 0;
  curFolderId = 0;
  /** Whether a published post is being edited. Its form stays, and others read the old text meanwhile. */
  editing: boolean | Flag = false;
  /** 1 while a private message is in the tray. The records of all posts have another address meanwhile. */
  isPM: Flag = 0;
  fromContactButton: Flag = 0;
  /** Set while the post is being published, and aborted to stop that. */
  publishing?: AbortController | undefined;
  trayOpened = false;
  /** The element that had the focus when the tray opened. */
  opener: Element | null = null;
  /** Whether something was changed since the post was opened. */
  dirty: boolean | Flag = false;
  /** The editors of the form's fields, in the form's order. */
  fields: FieldEditBase[] = [];
  /** The editors of fields with files, by the fields' ids. They stay when the post gets another form. */
  readonly fileFields = new Map<number, FieldEditBase>();
  /** What was typed into fields, by the fields' names. It stays when the post gets another form. */
  readonly typed = new Map<string, { type: FieldType; value: unknown }>();
  /** The title as it was loaded, or typed last. */
  title = "";
  /** The form that the post had before it became a private message. */
  previousFormId: Id = 0;
  /** Whether attachments were changed. They are saved separately, so the post is read again when the tray closes. */
  fetch: boolean | Flag = false;
  atomList?: AtomList;
  hasCover: boolean | number = false;
  /** Whether the form takes attachments. */
  readonly settings: { atoms: Flag } = { atoms: 0 };
  /** What others read while an edit is in the tray, to tell the author's changes from theirs. */
  published: Record<string, string> = {};
  /** What was chosen in the boxes for recipients, mentions and hashtags, by their inputs. */
  audience: Record<string, Choice[] | undefined> = {};
  lastNotificationType: Notice = "normal";
  /** Called when the post is published. A new cover is then shown in the list of posts. */
  setCoverOnPublish: () => void = () => {};

  constructor() {
    super({ el: "#postEditTray" });
  }

  override handlers(): Handlers {
    return { ...super.handlers(), keydown: this.closeByKey };
  }

  /** The id of the post in the tray, or 0 until a new post has been saved. */
  get curPostId(): number {
    return this.desk?.id ?? 0;
  }

  /** Called once all methods are there. Mixins do here what they would otherwise do in their constructors. */
  begin(): void {
    this.delegateEvents();
  }

  // The tray

  /** Opens or closes the tray. Without an argument an open tray closes, and a closed one opens. */
  toggleTray(open: unknown = !this.trayOpened): void {
    if (open) {
      ZELTO.modalPostView.closeModal();
      this.openPTab();
    }
    this.slide(Boolean(open), Boolean(open));
  }

  /** Moves the tray in or out. A closed tray whose tab is still shown is minimised. */
  protected slide(isOpen: boolean, isTabShown: boolean): void {
    if (isOpen && !this.trayOpened) this.opener = document.activeElement;
    // The tray covers the element that has the focus, so it takes the focus over.
    if (isOpen) setTimeout(() => this.takeKeyboard());
    this.trayOpened = isOpen;
    this.$("#postEditTab").toggle(isTabShown).attr("aria-expanded", String(isOpen));
    this.$("#postEditTabArrow").text(isOpen ? "»" : "«");
    const box = this.$("#postEditTrayBox");
    if (isPhone()) {
      this.fixPostEditor(0, 1);
      this.$el.toggle(isOpen);
      box.toggle(isOpen);
      return;
    }
    this.$el.removeClass("fillsWindow").show();
    if (isOpen) box.show();
    const onComplete = () => void box.toggle(this.trayOpened);
    tween(this.el, 0.2 * ZELTO.tweens.speed, { x: isOpen ? -trayWidth : 0 }, { onComplete });
  }

  /** Adapts the open tray to a window that has room for one pane only (0), or for several (1). */
  fixPostEditor(wide: Flag, force: Flag = 0): void {
    if (!force && !this.trayOpened) return;
    this.$el.toggleClass("fillsWindow", !wide);
    tween(this.el, 0, { x: wide ? -trayWidth : 0 });
  }

  private takeKeyboard(): void {
    const { activeElement } = document;
    const [box] = this.$("#postEditTrayBox");
    // The tray itself has the focus until its code has loaded.
    const isWaiting = activeElement === box;
    if (!this.trayOpened || (!isWaiting && this.el.contains(activeElement))) return;
    // If the tray was opened from a list of actions, the list is closed by now, and its button has the focus.
    if (!isWaiting) this.opener = activeElement;
    // On phones a field would open the keyboard, which covers half of the tray.
    const field = isPhone() ? undefined : this.$("#postEditorMain").find("input, textarea").filter(":visible").get(0);
    (field ?? box)?.focus({ preventScroll: true });
  }

  /** Closes the editor by Escape, unless something that is open inside the editor has already used the key. */
  private closeByKey(event: JQuery.TriggeredEvent): void {
    if (event.key === "Escape" && !event.isDefaultPrevented() && this.trayOpened) this.closeEditor();
  }

  closeEditor(): void {
    const hadFocus = this.el.contains(document.activeElement);
    if (this.trayOpened) this.toggleTray(0);
    ZELTO.headerControls.closedTabStyle();
    if (!hadFocus) return;
    (this.opener as HTMLElement | null)?.focus({ preventScroll: true });
    if (document.activeElement !== this.opener) focusTitle();
  }

  /** Resolves when the service has the post. Files can only be added then. */
  async needPost(): Promise<void> {
    await this.desk?.needId();
  }

  isProfile(): boolean {
    return this.model?.get("form_type_name") === "profile";
  }

  isMinimised(): boolean {
    return !this.trayOpened && this.curPostId > 0;
  }

  // Overridden by the mixins. Others may call these methods before the editor is complete: then they do nothing.

  loadEditorNew(_isPrivate?: unknown, _options?: NewPostOptions): void {}
  loadEditorExisting(_postId: Id, _post?: unknown, _bannerTitle?: string): void {}
  openOnlyLoopTab(): void {}
  openPTab(): void {}
  save(_options?: SaveOptions): boolean {
    return false;
  }
  autoSaveDraft(_delay: number): void {}
  async publishPost(): Promise<void> {}
  resetEditor(): void {}
  /** Sends what was typed and not saved yet, whatever happens to the tray meanwhile. */
  keepUnsent(): void {}
  /** The post as it stands in the tray. */
  collect(): PostWords {
    throw new Error("The editor is not complete");
  }
  /** The desk of the post if the service does not have its last words yet. */
  waitingDesk(): PostDesk | undefined {
    return undefined;
  }
  /** Saves the post from now on: with the desk that it has, or a new one. */
  openDesk(_waiting?: PostDesk): void {}
  /** Puts into the record what its author has typed, as long as the service does not have it. */
  showTyped(_post: Post, _desk: PostDesk): void {}
  /** Opens a new post with words that an earlier page has left. */
  openWords(_desk: PostDesk): void {}
  /** Call it when the member has changed something. The delay is the time until the first save. */
  markDirty(_delay?: number): void {}
  /** The stored names of the member whose page is in the tray. `typedNames` gives them as they are typed. */
  memberNames(): ProfileNames {
    return { first_name: "", last_name: "" };
  }
  typedNames(): ProfileNames {
    return this.memberNames();
  }
  /** Fetches a post again whose attachments were changed here. */
  readAgain(_post: Post): void {}
  /** Fills the list of attachments with those of the post. */
  takeAtoms(): void {}
  /** Follows the files of the upload settings with this name. They belong to the post, or to one of its fields. */
  expectFiles(_name: string): void {}
  get coverMaker(): Partial<UploadSettings> {
    return {};
  }
  stopPublishing(): void {}
  unlockSaveTakeover(): void {}
  getFormId(): Id | undefined {
    return undefined;
  }
  loadEditorForm(_formId: Id, _includeLists?: unknown): void {}
  initPMTo(): void {}
  initPostMentions(): void {}
  initPostHashtags(): void {}
  handleNotifyAll(): void {}
  /** Adds a recipient to a private message. */
  addToPM(_userId: Id, _name: string, _avatar?: string): void {}
  addToMention(_userId: Id, _name: string, _avatar?: string): void {}
  addToHashtags(_word: string): void {}
}
