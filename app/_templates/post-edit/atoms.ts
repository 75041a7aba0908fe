/*
 * Draws the rows for a post's attachments while the post is edited: files still uploading,
 * finished attachments, the bar after a removal and the choice of a video's thumbnail. The
 * module_type of an attachment selects its icon, preview and file name from one table, and a type
 * outside the table gets a simpler row. The functions return markup and keep no state. The
 * percentage, the hidden options and the marks start from the values drawn here, and their class
 * names are the hooks for later changes.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { getColorAlpha } from "app/_helpers/y/format";
import { checkLoaded, imageSize } from "app/_helpers/y/people";
import { cdnUrl } from "app/_helpers/y/platform";
import type { Atom, AtomContent } from "app/types/posts";

/** The picture until the service has made a smaller one of a video's frame. */
const loading = `${cdnUrl}/utils/images/load.gif`;

const icon = (name: string) => html`<i class="fa fa-${name}" aria-hidden="true"></i>`;

// Files on their way

/** The row of a file while it is uploaded. */
export interface UploadRow {
  /**
   * Becomes part of the preview's id, so it must differ between files uploading at the same time.
   */
  uploadId: number;
  name: string;
}

/**
 * "plan.v2.PDF" gives "PDF", in the case it was written. A name without an ending of plain letters
 * and digits, such as "README", is returned whole, so the preview is not blank.
 */
const endingOf = (name: string) => /\.([a-z0-9]+)$/i.exec(name)?.[1] ?? name;

const paper = (text: string): Markup => html`<span class="atomPaper">${text}</span>`;

export const uploadingAtom = ({ uploadId, name }: UploadRow): Markup => html`
  <div class="atomBox">
    <div class="atomEditPreview" id="img${uploadId}">${paper(endingOf(name))}</div>
    <div class="atomEditInfo">
      <div class="atomUploadProgress"><div class="atomUploadProgressBar"></div></div>
      <div class="atomUploadState">
        <span class="atomUploadPercent">0%</span>
        <span class="atomFileName" title="${name}">${name}</span>
      </div>
    </div>
    <button type="button" class="cancelUpload iconButton" title="${t("cancel")}" aria-label="${t("cancel")}: ${name}">
      ${icon("times")}
    </button>
  </div>`;

// Attachments

export const isRequired = ({ required, default_required }: AtomContent): boolean =>
  Boolean(Number(required ?? default_required ?? 0));

/**
 * Names what a click will do, not the present state: a required attachment gets the text for
 * removing the requirement. It has to be drawn again after each change.
 */
export const requiredText = (content: AtomContent) => t(isRequired(content) ? "remove_required" : "make_required");

/** The marks on an attachment's preview: the post's cover, and "required". */
export const atomMarks = ({ cover, content }: Pick<Atom, "cover" | "content">): Markup => html`
  ${Number(cover) === 1 && html`<span class="atomIsCover"></span>`}
  ${isRequired(content) && html`<span class="atomIsRequired">*</span>`}`;

/**
 * One decimal is kept, so 90 seconds become "1.5".
 */
const minutes = (seconds: number) => (seconds / 60).toFixed(1);

/**
 * The order of the tests matters. A file_size is returned alone, and without a width there is no
 * text. Otherwise a video_size marks a video, as in "12 MB - 1.5 minutes", and the rest read like
 * "800 x 600 - beach.jpg".
 */
function hoverText({ content: { width, height, image_name, video_size, duration, file_size } }: Atom): string {
  if (file_size) return file_size;
  if (!width) return "";
  return video_size ? `${video_size} - ${minutes(duration ?? 0)} minutes` : `${width} x ${height} - ${image_name}`;
}

/**
 * The id is written only if one is given, as for the frames that checkLoaded deals with. The
 * browser's own dragging of images is turned off.
 */
const picture = (src: string, id = ""): Markup =>
  html`<img class="atomPicture" ${id && html`id="${id}"`} src="${src}" alt="" draggable="false">`;

const pictureOf = ({ thumbnail_url }: Atom): string => imageSize(thumbnail_url, 100, 100);

/** The service may still be making the picture of a video's frame, so a loader is shown until it exists. */
const framePicture = (address: string): Markup => picture(address, checkLoaded(address, loading));

const fileSketch = ({ content: { file_extension = "" } }: Atom): Markup => html`
  ${paper(file_extension)}<span class="atomFileMark cBG${getColorAlpha(file_extension)}"></span>`;

/**
 * What differs between the types of attachment. A name of undefined leaves the file name line out
 * of the row.
 */
interface Kind {
  icon: string;
  preview: (atom: Atom) => Markup;
  name: (content: AtomContent) => string | undefined;
}

/**
 * A new type needs an entry here to get the full row with its options. The keys are values of
 * module_type.
 */
const kinds: Record<string, Kind> = {
  images: { icon: "picture-o", preview: (atom) => picture(pictureOf(atom)), name: () => undefined },
  videos: {
    icon: "video-camera",
    preview: (atom) => html`${framePicture(pictureOf(atom))}<i class="fa fa-play atomPlay" aria-hidden="true"></i>`,
    name: ({ video_name }) => video_name,
  },
  files: { icon: "file-text-o", preview: fileSketch, name: ({ file_name }) => file_name },
};

const caption = (note: string): Markup => html`<textarea class="atomEditCaption" rows="1"
  placeholder="${t("add_a_caption")}" aria-label="${t("add_a_caption")}">${note}</textarea>`;

const option = (name: string, text: string) => html`<button type="button" class="${name} linkButton">${text}</button>`;

/**
 * The options start hidden, beside the box and not inside it. A cover can be made from pictures
 * and videos, but not from files or from an attachment with a comment_id other than 0. Number()
 * makes "0" count as no comment.
 */
const options = ({ module_type, comment_id, content }: Atom): Markup => html`
  <div class="atomOptions" hidden>
    <div class="atomOptionsLine">
      <div>
        ${module_type !== "files" && !Number(comment_id) && option("aeMakeCover", "Make Cover")}
        ${module_type === "videos" && option("aePickThumb", "Pick Thumbnail")}
        ${Boolean(Number(content.required_possible)) && option("aeMakeRequired", requiredText(content))}
      </div>
      <div>${option("aeRemove", "Remove")} ${option("aeSortUp", "Up")} ${option("aeSortDown", "Down")}</div>
    </div>
    <div class="atomThumbs" hidden></div>
  </div>`;

/** A link or another record without a file: only its caption can be changed. */
const plainAtom = ({ module_type, note, content: { type } }: Atom): Markup => html`
  <div class="atomBox ${module_type}EditAtom ${type && `${type}EditAtom`}">
    <div class="atomEditPreview">${paper("")}</div>
    <div class="atomEditInfo">${caption(note)}</div>
  </div>`;

export function atomRow(atom: Atom): Markup {
  const kind = kinds[atom.module_type];
  if (!kind) return plainAtom(atom);
  // The marks sit in a span of their own, so they can be drawn again with atomMarks while the
  // preview stays as it is.
  const fileName = kind.name(atom.content);
  return html`
    <div class="atomBox">
      <div class="atomEditPreview" title="${hoverText(atom)}">
        ${kind.preview(atom)}<span class="atomMarks">${atomMarks(atom)}</span>
      </div>
      <div class="atomEditInfo">
        <div class="atomCaptionLine">${icon(kind.icon)}${caption(atom.note)}</div>
        ${fileName && html`<div class="atomFileName" title="${fileName}">${fileName}</div>`}
      </div>
      <button type="button" class="aEDotDot iconButton" aria-expanded="false" title="${t("more_options")}" aria-label="${t("more_options")}">
        ${icon("ellipsis-h")}
      </button>
    </div>
    ${options(atom)}`;
}

export const undoBar = (): Markup => html`
  <li class="aeUndo"><span>Attachment Removed</span><button type="button" class="linkButton">${icon("undo")} Undo</button></li>`;

/** Frames of a video, one of which can become its picture. The last frame is not offered. */
export function thumbChoice({ processing, thumbnails = [] }: AtomContent): Markup {
  // This test comes first, since the frames may be incomplete while the video is processed.
  if (Number(processing)) return html`The video is being processed, come back later to select a thumbnail.`;
  if (thumbnails.length === 1) return html`Thumbnails aren't available for short videos under 30 seconds`;
  // Four frames give three buttons, labelled 1 to 3, and no frames give none. The label is needed
  // because the picture has an empty alt text. The button keeps the full address, while the
  // picture uses a smaller size.
  return html`${thumbnails.slice(0, -1).map(
    (address, index) => html`<button type="button" class="vidThumbOpt" data-url="${address}" aria-label="${index + 1}">
      ${framePicture(imageSize(address, 100, 100))}
    </button>`,
  )}`;
}
