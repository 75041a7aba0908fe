import { ListItem } from "app/_classes/DropList/ListItem";
import type { UploadFile } from "app/_classes/DropView/settings";
import type { Handlers } from "app/_classes/View";
import { requestOrThrow } from "app/_helpers/request";
import { saveChoice } from "app/_helpers/saveChoice";
import { tellFailure } from "app/_helpers/tellFailure";
import { imageSize, postThumb } from "app/_helpers/y/people";
import {
  atomMarks,
  atomRow,
  isRequired,
  requiredText,
  thumbChoice,
  type UploadRow,
  undoBar,
  uploadingAtom,
} from "app/_templates/post-edit/atoms";
import type { Atom as AtomRecord } from "app/types/posts";
import jQuery from "jquery";

/** An attachment that can be changed, or a file that is being uploaded to become one. */
type Attributes = Partial<AtomRecord & UploadRow>;

/** The service takes one change at a time. */
type Change = Partial<
  Record<"note" | "make_required" | "make_cover" | "thumbnail_url" | "sort_before" | "sort_after", string | number>
>;

/** Milliseconds until a request without an answer is given up, since publishing waits for it. */
const patience = 30_000;

/** Closes the options of all attachments, because only one attachment shows its options at a time. */
function closeOptions(): void {
  jQuery(".atomOptions:visible").slideUp(250);
  jQuery('.aEDotDot[aria-expanded="true"]').attr("aria-expanded", "false");
}

/** A row of a list of attachments. Each change is saved at once. */
export class Atom extends ListItem<Attributes> {
  static {
    Atom.prototype.idAttribute = "atom_id";
  }

  /** The file, while it is being uploaded. */
  file?: UploadFile | undefined;
  /** The member has removed the attachment, and can still bring it back. */
  isLeaving = false;
  /** How many changes of this attachment the service does not have yet. */
  unsaved = 0;
  /** Makes the removal final. Set only while the member can still undo it. */
  settleRemoval?: (() => void) | undefined;

  get atomType(): string {
    if (this.file) return "upload";
    const { module_type = "data" } = this.attributes;
    return module_type === "urls" ? "data" : module_type;
  }

  /** Only pictures and videos can be a post's cover. */
  get isPicture(): boolean {
    return /^(image|video)/.test(this.file?.type ?? this.atomType);
  }

  override get className(): string {
    const state = this.file?.status === "error" ? "uploadFailed" : this.isLeaving && "leavingAtom";
    return `${this.atomType}ListItem dLAtom ${state || ""}`;
  }

  override handlers(): Handlers {
    return {
      "tap .aEDotDot": this.toggleOptions,
      "tap .aeRemove": this.offerRemoval,
      "tap .aeSortUp": this.sortUp,
      "tap .aeSortDown": this.sortDown,
      "tap .aeMakeCover": () => {
        closeOptions();
        void this.makeCover();
      },
      "tap .aeMakeRequired": this.toggleRequired,
      "tap .aePickThumb": this.toggleThumbs,
      "tap .atomEditPreview": this.toggleThumbs,
      "tap .vidThumbOpt": this.chooseThumb,
      "tap .cancelUpload": this.cancelUpload,
      "change .atomEditCaption": this.saveCaption,
    };
  }

  override template(attributes: Attributes): string {
    return String(this.file ? uploadingAtom(attributes as UploadRow) : atomRow(attributes as AtomRecord));
  }

  // Uploading

  /** Follows the file until the service has made an attachment of it. */
  follow(file: UploadFile): void {
    const { DropView } = ZELTO;
    const id = file.uploadId;
    this.file = file;
    this.listenTo(DropView, `${id}:uploadprogress`, (_file, percent: number) => this.showProgress(percent));
    this.listenTo(DropView, `${id}:failed`, () => this.$el.addClass("uploadFailed"));
    this.listenTo(DropView, `${id}:success`, (answer: Partial<AtomRecord> | undefined) => void this.arrive(answer));
  }

  showProgress(percent = this.file?.upload.progress ?? 0): void {
    this.$(".atomUploadProgressBar").css("width", `${percent}%`);
    this.$(".atomUploadPercent").text(`${Math.round(percent)}%`);
  }

  private async arrive(answer: Partial<AtomRecord> | undefined): Promise<void> {
    this.$(".atomUploadPercent").text("✓");
    const { atom_id } = answer ?? {};
    if (!atom_id) return;
    this.set({ atom_id });
    this.collection.trigger("arrived", this);
    const address = `/files/0/atoms/${atom_id}`;
    const { files } = await requestOrThrow<{ files: AtomRecord[] }>(address).catch(() => ({ files: [] }));
    const [record] = files;
    // The list may show the attachments of another post by now.
    if (!record || !this.collection) return;
    this.stopListening();
    this.file = undefined;
    this.set({ ...record, sort_index: this.get("sort_index") ?? 0 });
    this.render();
    this.toggleOptions();
    ZELTO.hooks.trigger("atomUploaded", "finished", files);
  }

  private cancelUpload(): void {
    // The file arrived a moment ago, so there is an attachment to remove.
    if (!this.isNew()) {
      void this.leave();
      return;
    }
    if (this.file) ZELTO.DropView.cancelUploadId(this.file.uploadId);
    this.stopListening();
    this.remove();
  }

  // What can be changed

  private $(selector: string): JQuery {
    return this.$el.find(selector);
  }

  /** Returns whether the service accepted the change. */
  async saveChange(change: Change): Promise<boolean> {
    try {
      await this.sendChange(change);
      return true;
    } catch (failure) {
      tellFailure(failure);
      return false;
    }
  }

  private async sendChange(change: Change): Promise<void> {
    const body = new URLSearchParams(Object.entries(change).map(([name, value]) => [name, String(value)]));
    this.unsaved += 1;
    try {
      await this.ask({ method: "PUT", body });
    } finally {
      this.unsaved -= 1;
    }
    this.tellChange();
  }

  private ask(options: RequestInit): Promise<unknown> {
    return requestOrThrow(`/atoms/${this.id}`, { ...options, signal: AbortSignal.timeout(patience) });
  }

  private tellChange(): void {
    this.collection?.trigger("dirty");
  }

  private saveCaption({ currentTarget }: JQuery.TriggeredEvent): void {
    this.set({ note: currentTarget.value });
    void this.saveChange({ note: currentTarget.value });
  }

  async makeCover(): Promise<void> {
    if (!(await this.saveChange({ make_cover: 1 }))) return;
    for (const atom of (this.collection?.models ?? []) as unknown as Atom[]) {
      atom.set({ cover: atom === this ? 1 : 0 });
      atom.showMarks();
    }
    const { post_id, thumbnail_url } = this.attributes;
    ZELTO.postEditView.hasCover = 1;
    // The list of posts may be loaded before the service has made the cover's smaller picture.
    ZELTO.postEditView.setCoverOnPublish = () => {
      setTimeout(() => {
        const cover = postThumb({ thumbnail_url }, 50, 50, "postListImg");
        jQuery(`#p${post_id} .postListImg`).replaceWith(String(cover));
      }, 2000);
    };
  }

  private toggleRequired(): void {
    const saved = isRequired(this.attributes.content ?? {}) ? 1 : 0;
    const show = (required: 0 | 1) => {
      this.set({ content: { ...this.attributes.content, required } });
      this.showMarks();
    };
    const save = (make_required: 0 | 1) => this.sendChange({ make_required });
    saveChoice({ name: `required ${this.id}`, saved, value: saved ? 0 : 1, save, show });
  }

  private showMarks(): void {
    if (this.file) return;
    this.$(".atomMarks").html(String(atomMarks(this.attributes as AtomRecord)));
    this.$(".aeMakeRequired").text(requiredText(this.attributes.content ?? {}));
  }

  // Options

  private toggleOptions(): void {
    const isClosed = this.$(".atomOptions").is(":hidden");
    closeOptions();
    if (!isClosed) return;
    this.$(".atomOptions").slideDown(250);
    this.$(".aEDotDot").attr("aria-expanded", "true");
  }

  private toggleThumbs(): void {
    if (this.atomType !== "videos") return;
    const thumbs = this.$(".atomThumbs");
    if (this.$(".atomOptions").is(":hidden")) this.toggleOptions();
    else if (thumbs.is(":visible")) {
      thumbs.slideUp(300);
      return;
    }
    thumbs.html(String(thumbChoice(this.attributes.content ?? {}))).slideDown(300);
  }

  private async chooseThumb({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
    const thumbnail_url: string = currentTarget.dataset.url;
    closeOptions();
    if (!(await this.saveChange({ thumbnail_url }))) return;
    this.set({ thumbnail_url });
    this.$(".atomPicture")
      .first()
      .attr("src", imageSize(thumbnail_url, 100, 100));
  }

  // Removing

  /** Offers to undo the removal. The next press anywhere else makes it final. */
  private offerRemoval(): void {
    const { $el } = this;
    const bar = jQuery(String(undoBar()));
    this.isLeaving = true;
    this.tellChange();
    $el.after(bar).slideUp(250);
    if (document.activeElement?.matches(":focus-visible")) bar.find("button").trigger("focus");
    const decision = new AbortController();
    const settle = (isFinal: boolean) => {
      decision.abort();
      const hadFocus = bar.get(0)?.contains(document.activeElement);
      bar.slideUp(250, () => bar.remove());
      if (isFinal) void this.leave();
      else this.comeBack();
      if (!isFinal && hadFocus) this.$(".aEDotDot").trigger("focus");
    };
    this.settleRemoval = () => settle(true);
    bar.on("tap", () => settle(false));
    const hear = ({ target }: Event) => {
      if (!bar.get(0)?.contains(target as Node)) settle(true);
    };
    document.addEventListener("pointerdown", hear, { capture: true, signal: decision.signal });
  }

  private comeBack(): void {
    this.settleRemoval = undefined;
    this.isLeaving = false;
    this.$(".atomOptions").hide();
    this.$el.removeClass("leavingAtom").slideDown(250);
  }

  private async leave(): Promise<void> {
    this.settleRemoval = undefined;
    try {
      await this.ask({ method: "DELETE" });
    } catch (failure) {
      tellFailure(failure);
      this.comeBack();
      return;
    }
    this.tellChange();
    if (!this.collection) return;
    // Without a cover, the next picture or video that is uploaded becomes it.
    if (Number(this.get("cover"))) ZELTO.postEditView.hasCover = false;
    this.remove();
  }
}
