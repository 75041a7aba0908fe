import type { Handlers } from "app/_classes/View";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { flags } from "app/_helpers/y/platform";
import { fieldEditFiles, fieldEditImages } from "app/_templates/post-edit/fields-for-edit/fieldEditFiles";
import { AtomList } from "app/controllers/AtomList";
import type { Atom } from "app/types/posts";
import { FieldEditBase } from "./FieldEditBase";

/** Tells the member that a required field has no file. */
export function tellMissing(kind: "file" | "video"): false {
  errorMsg(t("err_uploading", { type: t(kind) }));
  return false;
}

/**
 * Attachments of one field, of any kind. The address of each upload names the field, so the post is saved without them.
 */
export class FieldEditAtoms extends FieldEditBase {
  override readonly name: string = "fieldEditFiles";
  override readonly hasFiles = true;
  protected override readonly template = fieldEditFiles;
  /** The variant of the upload settings that the file dialog and the phone use. */
  protected readonly subType: string = "atoms";
  protected atomList?: AtomList;

  override handlers(): Handlers {
    return {
      ...super.handlers(),
      "tap .desktopUpload": this.uploadDialog,
      "tap .mobileCapture": this.uploadDialog,
      "tap .mobileGallery": this.mobileGallery,
    };
  }

  /** The name of the field's upload settings. */
  protected get objName(): string {
    return `inlineFiles${this.settings.field_id}`;
  }

  /** The value can still have attachments of another form's field of the same name. They are left out. */
  private get stored(): Atom[] {
    const { fieldVal } = this.options;
    const atoms: Atom[] = Array.isArray(fieldVal) ? fieldVal : [];
    return atoms.filter(({ field_id }) => !field_id || looselyEqual(field_id, this.settings.field_id));
  }

  override afterRender(): void {
    if (this.atomList) ZELTO.DropView.initDropZones(this.objName);
    else this.setupList();
    this.atomList?.redraw();
  }

  protected setupList(): void {
    const { postEditView, DropView } = ZELTO;
    const { objName } = this;
    const { field_id, options } = this.settings;
    this.atomList = new AtomList(this.stored, {
      el: `#${objName}`,
      settingsName: objName,
      dropZone: `#${this.id}`,
      atomUrlExtra: () => `&post_id=${postEditView.curPostId}&field_id=${field_id}`,
      needHome: () => postEditView.needPost(),
    });
    const maxFiles = typeof options === "object" ? options.maxFiles : undefined;
    DropView.addSettings(objName, {
      ...postEditView.coverMaker,
      ...(Number.isInteger(maxFiles) && { maxFiles }),
    });
    postEditView.expectFiles(objName);
    if (this.stored.some(({ cover }) => Number(cover) === 1)) postEditView.hasCover = 1;
    this.listenTo(this.atomList, "unsent", () => postEditView.stopPublishing());
    this.listenTo(this.atomList, "dirty", () => {
      postEditView.fetch = true;
    });
  }

  private uploadDialog(): void {
    if (flags.isNative) void this.atomList?.askPhone(this.subType, { nativeFunction: "capturePhoto" });
    else ZELTO.DropView.openFileBrowser(this.objName, this.subType);
  }

  private mobileGallery(): void {
    const media = this.subType === "images" && ({ mediaType: "PICTURE" } as const);
    void this.atomList?.askPhone(this.subType, { nativeFunction: "getFileFromLibrary", ...media });
  }

  override passRequired(): boolean {
    return this.atomList?.isFilled || tellMissing("file");
  }

  override readyForPublish(): boolean {
    return this.atomList?.isSettled() ?? true;
  }

  override val(): undefined {
    return undefined;
  }

  override typedValue(): unknown {
    return this.atomList?.filter((atom) => !atom.isNew()).map((atom) => atom.attributes) ?? this.stored;
  }

  override cleanup(): void {
    super.cleanup();
    this.atomList?.cleanup();
    this.remove();
  }
}

export class FieldEditImages extends FieldEditAtoms {
  override readonly name = "fieldEditImages";
  protected override readonly template = fieldEditImages;
  protected override readonly subType = "images";
}

/** A field for files. All of them are sent to the address for files, also those that are dropped. */
export class FieldEditFiles extends FieldEditAtoms {
  protected override readonly subType = "files";

  protected override setupList(): void {
    super.setupList();
    const { DropView } = ZELTO;
    DropView.addSettings(this.objName, DropView.getSettings(this.objName).subSettings.files ?? {});
  }
}
