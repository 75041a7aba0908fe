/*
 * Maps each type of attachment to the class that draws it on a post. A caller looks the class up
 * by `module_type`, creates it with the attachment's data and inserts the text of `getHTML`. Then
 * it calls `afterRender`, where courses and films get what needs elements in the page.
 */
import { atomViewFiles } from "app/_templates/post-view/atoms/atomViewFiles";
import { atomViewImages } from "app/_templates/post-view/atoms/atomViewImages";
import { atomViewScorm } from "app/_templates/post-view/atoms/atomViewScorm";
import { atomViewVideos } from "app/_templates/post-view/atoms/atomViewVideos";
import type { Atom } from "app/types/posts";
import { AtomViewBase } from "./AtomViewBase";
import { openCourse } from "./openCourse";
import { showVideo } from "./showVideo";

/**
 * Keeps the template of the base class; only the name differs.
 */
export class AtomViewUploading extends AtomViewBase {
  override readonly name = "atomViewUploading";
}

export class AtomViewImages extends AtomViewBase {
  override readonly name = "atomViewImages";
  protected override readonly template = atomViewImages;
}

/** A course is a file whose content the service has unpacked. */
export class AtomViewFiles extends AtomViewBase {
  /**
   * The base constructor has set `options` before this runs. It has to stay above `name` and
   * `template`, since fields are filled in order and both read it.
   */
  private readonly isCourse = Boolean(this.options.data.content.scorm_folder_url);
  override readonly name = this.isCourse ? "atomViewScorm" : "atomViewFiles";
  protected override readonly template = this.isCourse ? atomViewScorm : atomViewFiles;

  /**
   * Other files are complete as markup.
   */
  override afterRender(): void {
    if (this.isCourse) openCourse(this.options.data);
  }
}

export class AtomViewVideos extends AtomViewBase {
  override readonly name = "atomViewVideos";
  protected override readonly template = atomViewVideos;

  override afterRender(): void {
    showVideo(this.options.data);
  }
}

/** The views of attachments, by type. A type without a view is not shown. */
export const AtomView: Partial<Record<Atom["module_type"] | "base" | "uploading", typeof AtomViewBase>> = {
  base: AtomViewBase,
  images: AtomViewImages,
  uploading: AtomViewUploading,
  files: AtomViewFiles,
  videos: AtomViewVideos,
};
