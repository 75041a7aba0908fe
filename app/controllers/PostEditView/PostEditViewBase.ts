import type { DraftSaver } from "app/_classes/DraftSaver";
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
import type { ProfileNames, Writing } from "./PostSaveBody";

export type Id = number | string;

export interface NewPostOptions {
  /** The room that is chosen at first. */
  setLoopId?: Id;
  /** After publishing the member stays where he is. */
  fromContactButton?: Flag;
}

const trayWidth = 600;
const isPhone = () => flags.device === MOBILE;

/**
 * What the post editor knows, and how its tray moves. All of its state stands here: the rest of its code comes later, as
 * methods of the same object, and can bring no fields along.
 */
export class PostEditViewBase extends View {
  /** The post in the tray, also after it has been closed. */
  declare model: Post;
  /** Made when the editor is complete. */
  saver?: DraftSaver<Writing>;
  curLoopId = 0;
  curFolderId = 0;
  /** A published post is being edited: its form stays, and others read the old text until it is published again. */
  editing: boolean | Flag = false;
  /** A private message. The records of all posts have another address meanwhile. */
  isPM: Flag = 0;
  fromContactButton: Flag = 0;
  /** Runs while the post is being published. */
  publishing?: AbortController | undefined;
  trayOpened = false;
  /** What had the keyboard when the tray opened. */
  opener: Element | null = null;
  /** Something was changed since the post was opened. */
  dirty: boolean | Flag = false;
  /** The editors of the form's fields, in the form's order. */
  fields: FieldEditBase[] = [];
  /** Those that hold files, by field: also of a form that another one took the place of. */
  readonly fileFields = new Map<number, FieldEditBase>();
  /** What was typed into fields, by their names: also those of a form that another one took the place of. */
  readonly typed = new Map<string, { type: FieldType; value: unknown }>();
  /** As it was loaded or typed last. */
  title = "";
  /** The form that a private message took the place of. */
  previousFormId: Id = 0;
  /** Attachments are saved by themselves: the post has to be read again when the tray closes. */
  fetch: boolean | Flag = false;
  atomList?: AtomList;
  hasCover: boolean | number = false;
  /** Whether the form takes attachments. */
  readonly settings: { atoms: Flag } = { atoms: 0 };
  /** What was chosen in the boxes for recipients, mentions and hashtags, by their inputs. */
  audience: Record<string, Choice[] | undefined> = {};
  lastNotificationType: Notice = "normal";
  /** The attachment that is to be the cover says so when the post is published. */
  setCoverOnPublish: () => void = () => {};

  constructor() {
    super({ el: "#postEditTray" });
  }

  override handlers(): Handlers {
    return { ...super.handlers(), keydown: this.closeByKey };
  }

  /** 0 until a new post has been saved. */
  get curPostId(): number {
    return this.saver?.id ?? 0;
  }

  /** All methods are there now. What a subject would do in its constructor it does here. */
  begin(): void {
    this.delegateEvents();
  }

  // The tray

  /** Without an argument: opens what is closed, and the other way round. */
  toggleTray(open: unknown = !this.trayOpened): void {
    if (open) this.openPTab();
    this.slide(Boolean(open), Boolean(open));
  }

  /** Where the tray's tab stays, the tray is minimised. */
  protected slide(isOpen: boolean, isTabShown: boolean): void {
    if (isOpen && !this.trayOpened) this.opener = document.activeElement;
    // It covers what had the keyboard.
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

  /** The window has got room for one pane only (0), or for several. */
  fixPostEditor(wide: Flag, force: Flag = 0): void {
    if (!force && !this.trayOpened) return;
    this.$el.toggleClass("fillsWindow", !wide);
    tween(this.el, 0, { x: wide ? -trayWidth : 0 });
  }

  private takeKeyboard(): void {
    const { activeElement } = document;
    if (!this.trayOpened || this.el.contains(activeElement)) return;
    // A list of actions has closed by now, and has given back to its button.
    this.opener = activeElement;
    const [box] = this.$("#postEditTrayBox");
    // On touch screens a field would bring their keyboard up, which covers half of the tray.
    const field = isPhone() ? undefined : this.$("#postEditorMain").find("input, textarea").filter(":visible").get(0);
    (field ?? box)?.focus({ preventScroll: true });
  }

  /** What is open in the editor itself has heard the key before. */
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

  /** Ready when the service has the post. Files can be added to no other. */
  async needPost(): Promise<void> {
    await this.saver?.needId();
  }

  isProfile(): boolean {
    return this.model?.get("form_type_name") === "profile";
  }

  isMinimised(): boolean {
    return !this.trayOpened && this.curPostId > 0;
  }

  // What the subjects do for each other, and what others call at any time: without a post there is nothing to do it to.

  loadEditorNew(_isPrivate?: unknown, _options?: NewPostOptions): void {}
  loadEditorExisting(_postId: Id, _post?: unknown, _bannerTitle?: string): void {}
  openOnlyLoopTab(): void {}
  openPTab(): void {}
  resetEditor(): void {}
  /** What was typed and not saved yet is sent, whatever happens to the tray meanwhile. */
  keepUnsent(): void {}
  /** What the service has of the post is what the tray shows now. */
  rememberSaved(): void {}
  /** The member has changed something. The delay is for the first save. */
  markDirty(_delay?: number): void {}
  /** Of the member whose page is in the tray: as they are, and as they are typed. */
  memberNames(): ProfileNames {
    return { first_name: "", last_name: "" };
  }
  typedNames(): ProfileNames {
    return this.memberNames();
  }
  /** Reads a post from the service whose attachments were changed here. */
  readAgain(_post: Post): void {}
  /** The list shows the attachments of the post. */
  takeAtoms(): void {}
  /** Files of this name belong to the post, wherever it shows them. */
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
  /** One more recipient of a private message. */
  addToPM(_userId: Id, _name: string, _avatar?: string): void {}
  addToMention(_userId: Id, _name: string, _avatar?: string): void {}
  addToHashtags(_word: string): void {}
}
