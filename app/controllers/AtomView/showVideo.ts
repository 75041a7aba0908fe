import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { Atom } from "app/types/posts";
import type { VideoPlaybackInfo } from "app/types/video";
import jQuery from "jquery";
import { lookUpFile } from "./lookUpFile";

/** Names the field that holds the video: its file is looked for in another place than that of a post's own. */
interface FieldOfVideo {
  form_video: string;
  type: "private";
}

/**
 * Asks where this device finds the video, and puts its player into the page. Its download is offered from then on, where
 * there is one.
 */
export function showVideo({ atom_id, post_id, thumbnail_url, content }: Atom, field?: FieldOfVideo): void {
  if (content.processing) return;
  const data = { device: flags.device === DESKTOP ? "desktop" : "mobile", ...field };
  lookUpFile(`/posts/${post_id}/atoms/${atom_id}`, data).done((video: VideoPlaybackInfo) => {
    const { url, rtmp_url, dl_url = field && url } = video;
    ZELTO.setupVideoPlayer(atom_id, thumbnail_url, url, rtmp_url, video);
    if (dl_url) jQuery(`[id="vT${atom_id}"] .vidToolDownload`).attr("href", dl_url).show();
  });
}
