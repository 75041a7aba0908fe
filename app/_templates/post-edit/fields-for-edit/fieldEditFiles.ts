/*
 * Draws the upload fields for files, pictures and a single video. The first two share a label, an
 * empty list and buttons, and differ just in icon and phrase, while the video has a box that shows
 * its thumbnail. In the native app each field offers buttons for capture or the gallery, elsewhere
 * one upload button.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { imageSize } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import type { Atom } from "app/types/posts";
import { type FieldDrawing, labelText, requiredMark } from "./fieldLabel";

/**
 * A div and not a label element, as the field has no single input to point at.
 */
const label = ({ label: text, required }: FieldDrawing): Markup =>
  html`<div class="fieldEditLabel">${labelText(text)}${requiredMark(required)}</div>`;

const button = (name: string, icon: string, phrase: string, id = ""): Markup => html`
  <button type="button" class="${name} whiteButton" id="${id}">
    <i class="fa fa-${icon}" aria-hidden="true"></i> ${t(phrase)}
  </button>`;

/**
 * Only the desktop button gets an id with the field's id in it, such as inlineFilesButton12. The
 * native ones are told apart by class.
 */
const buttons = (field: FieldDrawing, icon: string, phrase: string): Markup => html`
  <div class="uploadButtons">
    ${
      flags.isNative
        ? html`${button("mobileCapture", "camera", "from_camera")}${button("mobileGallery", "picture-o", "from_gallery")}`
        : button("desktopUpload", icon, phrase, `inlineFilesButton${field.field_id}`)
    }
  </div>`;

/**
 * Drawn without entries even if the field already has files, so these have to be added afterwards.
 * The field's id keeps the lists of several fields apart.
 */
const list = ({ field_id }: FieldDrawing): Markup => html`<ul id="inlineFiles${field_id}" class="dropList"></ul>`;

export const fieldEditFiles = (field: FieldDrawing): Markup =>
  html`${label(field)}${list(field)}${buttons(field, "files-o", "upload_files")}`;

export const fieldEditImages = (field: FieldDrawing): Markup =>
  html`${label(field)}${list(field)}${buttons(field, "picture-o", "upload_photos")}`;

/**
 * Dropping a file is mentioned only outside the native app.
 */
const hint = (): Markup =>
  flags.isNative ? html`Upload a Video` : html`Select video to upload<br>or drop a video here`;

/** A field for one video. Its box also takes another video in place of the present one. */
export function fieldEditVideos(field: FieldDrawing & { video?: Atom | undefined }): Markup {
  const { field_id, video } = field;
  // Without a video this is undefined, so the hint takes its place in the box and the thumbnail
  // picker below starts hidden.
  const picture =
    video && html`<img class="videoFieldPicture" src="${imageSize(video.thumbnail_url, 300, 200)}" alt="">`;
  return html`
    <div class="videoFieldBox">
      ${label(field)}
      <button type="button" class="videoEditField" id="inlineVideoPreview${field_id}">
        <span class="videoFieldHint">${picture || hint()}</span>
        <span class="upPercent"></span>
        <span class="upProgress" hidden><span class="upProgressBar"></span></span>
      </button>
      <div class="inThumbPicker" ${!video && html`hidden`}>
        <button type="button" class="inThumbLink linkButton">Choose a Thumbnail</button>
        <div class="atomThumbs" hidden></div>
      </div>
      <div class="uploadButtons">
        ${
          flags.isNative
            ? html`${button("mobileVideo", "video-camera", "capture_video")}${button("mobileGallery", "picture-o", "from_gallery")}`
            : button("desktopUpload", "video-camera", "upload_video", `inlineVideoButton${field_id}`)
        }
      </div>
    </div>`;
}
