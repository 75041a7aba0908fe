/*
 * Takes one video from its upload to the choice of its preview picture. `afterRender` registers
 * the field in the shared `postAtoms` upload settings, `addedFile` follows an upload by its
 * events, and `take` puts the answer into `options.fieldVal`. That value is the state the rest
 * works from: the `video` getter reads it for the upload address, the picture choice and the
 * required check. The address names the field, so `val` sends nothing.
 */
import type { UploadFile } from "app/_classes/DropView/settings";
import type { Handlers } from "app/_classes/View";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { checkLoaded, imageSize } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import { getMainDomain } from "app/_helpers/y/session";
import { thumbChoice } from "app/_templates/post-edit/atoms";
import { fieldEditVideos } from "app/_templates/post-edit/fields-for-edit/fieldEditFiles";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import type { Atom } from "app/types/posts";
import { tellMissing } from "./FieldEditAtoms";
import { FieldEditBase } from "./FieldEditBase";

/**
 * Either part can be missing. Without an id, `take` keeps that of the video which was replaced.
 */
interface UploadAnswer {
  atom_id?: number;
  thumbnail_url?: string;
}

/** One video. It is uploaded with the post's attachments, but shown in this field and not in their list. */
export class FieldEditVideos extends FieldEditBase {
  override readonly name = "fieldEditVideos";
  override readonly hasFiles = true;
  protected override readonly template = (field: FieldDrawing) => fieldEditVideos({ ...field, video: this.video });

  /** The video that is being uploaded. */
  private file?: UploadFile | undefined;

  /** The video that the service has. The next upload replaces it. */
  private get video(): Atom | undefined {
    const { fieldVal } = this.options;
    return Array.isArray(fieldVal) ? fieldVal[0] : undefined;
  }

  /**
   * Used both as the key of the upload settings and as the id of the drop zone. The field's id in
   * it keeps several video fields apart.
   */
  private get objName(): string {
    return `inlineVideoPreview${this.settings.field_id}`;
  }

  override handlers(): Handlers {
    return {
      ...super.handlers(),
      "tap .desktopUpload": this.uploadDialog,
      "tap .videoEditField": this.uploadDialog,
      "tap .mobileVideo": this.uploadDialog,
      "tap .mobileGallery": () => this.askPhone("getFileFromLibrary"),
      "tap .inThumbLink": this.thumb,
      "tap .vidThumbOpt": this.makeThumb,
    };
  }

  override afterRender(): void {
    ZELTO.DropView.addSubSettings("postAtoms", {
      [this.objName]: {
        browseMimes: "video/mp4,video/x-m4v,video/*",
        // A function, because the address changes: once a first video is stored, the next upload
        // has to name its id.
        url: () => this.address,
        isFieldItem: this,
        dropZone: `#${this.objName}`,
        params: { make_cover: 1 },
        active: 1,
        maxDrop: 1,
      },
    });
    // The editor can be drawn again during an upload, and the new markup must show how far it has
    // come.
    if (this.file) this.showProgress();
  }

  /**
   * With a stored video of id 7 the path is `/atoms/7`, otherwise `/atoms`. `home` is inserted as
   * it stands, so its text has to bring its own `&`.
   */
  private get address(): string {
    const video = this.video ? `/${this.video.atom_id}` : "";
    const post = ZELTO.postEditView.atomList?.home;
    return `${getMainDomain()}/atoms${video}?visible=1${post}&field_id=${this.settings.field_id}`;
  }

  // Choosing and uploading

  private uploadDialog(): void {
    // `file` tracks a single upload, so the dialog stays shut while one is under way.
    if (this.file) return;
    if (flags.isNative) this.askPhone("captureVideo");
    else ZELTO.DropView.openFileBrowser("postAtoms", this.objName);
  }

  private askPhone(nativeFunction: "captureVideo" | "getFileFromLibrary"): void {
    // For the camera this is `false`, and spreading `false` adds nothing to the request.
    const media = nativeFunction === "getFileFromLibrary" && ({ mediaType: "VIDEO" } as const);
    void ZELTO.postEditView.atomList?.askPhone(this.objName, { nativeFunction, ...media });
  }

  /**
   * Follows one upload to its end. The event names contain `uploadId`, so other files in the same
   * queue do not touch this field. Success and failure both run `done`, which clears `file` and
   * thereby lets `uploadDialog` open again.
   */
  addedFile(file: UploadFile): void {
    const { DropView } = ZELTO;
    const { uploadId } = file;
    const done = () => {
      this.file = undefined;
      this.$(".uploadButtons").show();
      this.$(".upProgress").prop("hidden", true);
    };
    this.file = file;
    this.showProgress();
    this.listenTo(DropView, `${uploadId}:uploadprogress`, this.showProgress);
    this.listenTo(DropView, `${uploadId}:success`, (answer?: UploadAnswer) => {
      done();
      this.$(".upPercent").text("✓");
      void this.take(answer ?? {});
    });
    this.listenTo(DropView, `${uploadId}:failed`, () => {
      done();
      this.$(".upPercent").text("");
      this.$(".videoFieldHint").show();
    });
  }

  private showProgress(): void {
    const { progress = 0 } = this.file?.upload ?? {};
    this.$(".videoFieldHint, .uploadButtons").hide();
    this.$(".upProgress").prop("hidden", false);
    this.$(".upProgressBar").css("width", `${progress}%`);
    // A progress of 0 shows as "uploading...", and 41.6 as "42%", while the bar keeps the exact
    // width.
    this.$(".upPercent").text(progress ? `${Math.round(progress)}%` : "uploading...");
  }

  /**
   * Works in two steps. The answer is stored and shown at once, so that the required check and the
   * next upload's address know the video. Then the full record is fetched and takes its place. A
   * failed request counts as an empty list, which leaves the first record standing.
   */
  private async take({ atom_id, thumbnail_url }: UploadAnswer): Promise<void> {
    const id = atom_id ?? this.video?.atom_id;
    if (!id) return;
    this.options.fieldVal = [{ ...this.video, atom_id: id, thumbnail_url }];
    this.showPicture(thumbnail_url);
    this.$(".inThumbPicker").prop("hidden", false);
    this.$(".atomThumbs").hide();
    const { videos } = await requestOrThrow<{ videos: Atom[] }>(`/videos/${id}`).catch(() => ({ videos: [] }));
    if (videos.length > 0) this.options.fieldVal = videos;
  }

  private showPicture(thumbnail: string | undefined): void {
    const src = imageSize(thumbnail, 300, 200);
    const picture = document.createElement("img");
    Object.assign(picture, {
      className: "videoFieldPicture",
      alt: "",
      src,
      id: checkLoaded(src, "", undefined, 300, 200),
    });
    // Emptying comes first so that a new picture replaces the old one, and `show` undoes the
    // hiding by `showProgress`.
    this.$(".videoFieldHint").empty().append(picture).show();
  }

  // The video's picture

  private thumb(): void {
    const thumbs = this.$(".atomThumbs");
    // The choices are drawn anew at each opening, as `take` may have brought another record since
    // the last one.
    if (thumbs.is(":visible")) thumbs.slideUp(300);
    else thumbs.html(String(thumbChoice(this.video?.content ?? {}))).slideDown(300);
  }

  private async makeThumb({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
    // Held over the wait, so that the record changed afterwards is the one the request named, even
    // if `fieldVal` has been replaced by then.
    const { video } = this;
    const thumbnail_url: string = currentTarget.dataset.url;
    this.$(".atomThumbs").slideUp(300);
    if (!video) return;
    try {
      await requestOrThrow(`/atoms/${video.atom_id}`, { method: "PUT", body: new URLSearchParams({ thumbnail_url }) });
      // Set after the service has accepted the picture: a failed request leaves the record and the
      // shown picture as they were.
      video.thumbnail_url = thumbnail_url;
      this.showPicture(thumbnail_url);
    } catch (failure) {
      tellFailure(failure);
    }
  }

  // Publishing

  override passRequired(): boolean {
    const isComing = ZELTO.DropView.queueFileCount("postAtoms") > 0;
    // `tellMissing` stands last because it shows a message: it runs only if there is neither a
    // video nor a queued file.
    return this.video !== undefined || isComing || tellMissing("video");
  }

  override val(): undefined {
    return undefined;
  }

  /**
   * Gives the list that `take` keeps up to date, so a field of the same name in another form
   * starts with the newest video.
   */
  override typedValue(): unknown {
    return this.options.fieldVal;
  }

  override cleanup(): void {
    super.cleanup();
    // The shared settings refer to this editor through `isFieldItem`, and would keep offering its
    // drop zone after the field is gone.
    delete ZELTO.DropView.getSettings("postAtoms").subSettings[this.objName];
    this.remove();
  }
}
