/*
 * Draws the videos of a field and asks for their players. The constructor and the template share
 * one filtered list, so a video without content gets neither markup nor a player.
 */
import { html } from "app/_helpers/html";
import { atomViewVideos } from "app/_templates/post-view/atoms/atomViewVideos";
import { type FieldShown, fieldFrame } from "app/_templates/post-view/fields/fieldFrame";
import { showVideo } from "app/controllers/AtomView/showVideo";
import type { Atom } from "app/types/posts";
import { isEmpty } from "underscore";
import { FieldViewBase, type FieldViewOptions } from "./FieldViewBase";

/** Videos that belong to a field. Their players are added once the post is in the page. */
export class FieldViewVideo extends FieldViewBase {
  override readonly name = "fieldViewVideo";
  /**
   * Must stay a field initialiser: it needs the `options` that `super()` sets, and the
   * constructor's loop needs the list.
   */
  private readonly videos = ((this.options.value || []) as Atom[]).filter(({ content }) => !isEmpty(content));
  protected override readonly template = (field: FieldShown) =>
    fieldFrame(field, html`${this.videos.map((video) => atomViewVideos(video, this.fieldOptions))}`);

  constructor(options: FieldViewOptions) {
    super(options);
    for (const video of this.videos) showVideo(video, { form_video: this.field_name, type: "private" });
  }
}
