import { html, type Markup } from "app/_helpers/html";
import { imageSize } from "app/_helpers/y/people";
import type { Atom } from "app/types/posts";
import { atomNote } from "./atomNote";

const widest = 515;
/** The pixels beside the picture in a narrow window. */
const margins = 17;

/**
 * The size of a picture on the page, and its file. The file has twice that size, for sharp screens; a GIF is always the
 * original, because smaller copies do not move.
 */
export function pictureOf(
  { image_url = "", width: ownWidth = 1, height: ownHeight = 1 }: Atom["content"],
  room: number,
) {
  const width = Math.min(ownWidth, room > widest ? widest : room - margins);
  const height = Math.round((ownHeight / ownWidth) * width);
  const original = `${ZELTO.appSettings?.cdn_url}/${image_url}`;
  const src = /\.gif/i.test(image_url) ? original : imageSize(image_url, width * 2, height * 2);
  return { width, height, original, src };
}

export function atomViewImages({ content, note }: Atom): Markup {
  const { width, height, original, src } = pictureOf(content, ZELTO.appView.width);
  return html`<figure class="atomView">
    <button type="button" class="atomImages" data-original="${original}"><img src="${src}" alt="${content.image_name}" width="${width}" height="${height}"></button>
    ${atomNote(note)}
  </figure>`;
}
