import type { UploadFile, UploadSettings } from "app/_classes/DropView/settings";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import type { Post } from "app/_models/Post";
import { AtomList } from "app/controllers/AtomList";
import type { PostEditViewBase } from "./PostEditViewBase";

/** The phone's pickers: the kind of attachment, and the function of the shell that opens the picker. */
const phonePickers = {
  photo: ["images", "capturePhoto"],
  video: ["videos", "captureVideo"],
  library: ["images", "getFileFromLibrary"],
} as const;

/** The posts that files were chosen for. */
const homes = new WeakMap<UploadFile, Post>();

/** Files that belong to the whole post, not to a field. They are uploaded at once, so the post must exist first. */
export const withAttachments = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    declare atomList: AtomList;

    override handlers(): Handlers {
      const browse = (kind: string) => () => ZELTO.DropView.openFileBrowser("postAtoms", kind);
      const ask = (kind: keyof typeof phonePickers) => () => {
        const [variant, nativeFunction] = phonePickers[kind];
        void this.atomList.askPhone(variant, { nativeFunction });
      };
      return {
        ...super.handlers(),
        "tap #attachPhotoButton": browse("images"),
        "tap #attachVideoButton": browse("videos"),
        "tap #attachFileButton": browse("files"),
        "tap #dragNDropReminder": browse("files"),
        "tap #postEditAttach": this.toggleAttaching,
        "tap #attachMobilePhotoButton": ask("photo"),
        "tap #attachMobileVideoButton": ask("video"),
        "tap #attachMobileFileButton": ask("library"),
        "dragover #postEditTrayBox": this.dragFiles,
        "dragleave #postEditTrayBox": this.dragFiles,
        "drop #postEditTrayBox": this.dragFiles,
      };
    }

    override begin(): void {
      super.begin();
      this.atomList = new AtomList([], {
        // The post page has an element with the same id.
        el: "#postEditTray #postAtoms",
        settingsName: "postAtoms",
        dropZone: "#postEditTrayBox",
        atomUrlExtra: () => `&post_id=${this.curPostId}`,
        needHome: () => this.needPost(),
      });
      const { DropView } = ZELTO;
      DropView.addSettings("postAtoms", this.coverMaker);
      this.listenTo(ZELTO.hooks, "postEdit:render", this.drawAtoms);
      this.listenTo(this.atomList, "dirty", () => {
        this.fetch = true;
      });
      this.listenTo(this.atomList, "unsent", this.stopPublishing);
      this.expectFiles("postAtoms");
    }

    // The list

    override takeAtoms(): void {
      const { status, atoms = [], atom_drafts = [] } = this.model.attributes;
      const own = status === "draft" && atom_drafts.length > 0 ? atom_drafts : atoms;
      this.hasCover = own.some(({ cover }) => Number(cover) === 1);
      this.atomList.show(own);
    }

    /** Shows or hides the buttons for attachments. Only an organisation's own template has a button for that. */
    private toggleAttaching(): void {
      this.$("#attachTypes, #dragNDropReminder").slideToggle();
      this.$("#postAtomsBox").show();
      this.$("#postEditTrayBox").addClass("hatchBacked");
    }

    private drawAtoms(): void {
      this.atomList.redraw();
      ZELTO.DropView.addSettings("postAtoms", { active: this.settings.atoms && !this.isProfile() ? 1 : 0 });
    }

    override resetEditor(): void {
      super.resetEditor();
      this.atomList.flushList();
      this.$("#postEditTrayBox").removeClass("hatchBacked");
      this.stopListening(this.atomList, "arrived");
      ZELTO.DropView.clearQueue("postAtoms");
      // A field that has switched uploads off may have been removed without losing the focus first.
      ZELTO.DropView.disabled = false;
    }

    // Uploads

    /** For upload settings: the first picture or video of a post without a cover becomes its cover. */
    override get coverMaker(): Pick<UploadSettings, "beforeUpload"> {
      return {
        beforeUpload: ({ params }, { uploadId, isNative, type }) => {
          if (this.hasCover || !(isNative || /^(image|video)\//.test(type))) return {};
          this.hasCover = 1;
          this.expectCover(uploadId);
          return { params: { ...params, make_cover: 1 } };
        },
      };
    }

    private expectCover(uploadId: number): void {
      const { model: post } = this;
      this.listenTo(ZELTO.DropView, `${uploadId}:failed ${uploadId}:canceled`, () => {
        if (post !== this.model) return;
        this.hasCover = false;
        this.replaceCover();
      });
    }

    /** Makes the first picture that has arrived the cover, because the one that was to be it could not be uploaded. */
    private replaceCover(): void {
      if (this.hasCover) return;
      const next = this.atomList.find((atom) => atom.isPicture && !atom.isNew());
      if (next) void next.makeCover();
      else this.listenToOnce(this.atomList, "arrived", this.replaceCover);
    }

    override expectFiles(name: string): void {
      const { DropView } = ZELTO;
      this.stopListening(DropView, `${name}:added`, this.rememberHome);
      this.stopListening(DropView, `${name}:success`, this.hearArrival);
      this.listenTo(DropView, `${name}:added`, this.rememberHome);
      this.listenTo(DropView, `${name}:success`, this.hearArrival);
    }

    private rememberHome(file: UploadFile): void {
      homes.set(file, this.model);
    }

    /** A file may arrive after its post was closed. Then the post is fetched once more. */
    private hearArrival(_answer: unknown, file: UploadFile): void {
      const post = homes.get(file);
      if (post && (post !== this.model || !this.curPostId)) this.readAgain(post);
    }

    /** A file that is dropped beside the form must not open in place of the app. */
    private dragFiles(event: JQuery.TriggeredEvent): void {
      if (!event.target.closest("#postEditorMain")) event.preventDefault();
      this.$("#dragNDropReminder").toggleClass("dragging", event.type === "dragover");
    }
  };
