import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { Atom } from "app/types/posts";
import type { VideoPlaybackInfo } from "app/types/video";
import jQuery from "jquery";
import { lookUpFile } from "./lookUpFile";

/** The field that has the video. The service keeps such files in another place than those of the post itself. */
interface FieldOfVideo {
  form_video: string;
  type: "private";
}

/**
 * Asks for the video's address for this device, and puts its player into the page. The button to download the video
 * appears if there is a file to download.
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
