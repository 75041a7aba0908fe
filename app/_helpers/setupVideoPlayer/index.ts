import { appAddress, openAddress } from "app/_helpers/addresses";
import { html } from "app/_helpers/html";
import { partMissing } from "app/_helpers/partMissing";
import { phoneShell } from "app/_helpers/phoneShell";
import { compareVersionNumbers, flags } from "app/_helpers/y/platform";
import type { VideoPlaybackInfo } from "app/types/video";
import jQuery from "jquery";

/** iPhone apps before this version cannot play a video inside a post. */
const firstWithPlayer = "4.0.0";

function opensOutside(): boolean {
  const { device, build } = phoneShell.plugins;
  if (!flags.isNative || device?.platform !== "iOS") return false;
  return compareVersionNumbers(build?.version ?? "1.0.0", firstWithPlayer) === -1;
}

/** A picture that opens the video on a page of its own. */
function buildVideoDiv(place: Element, atomId: number, poster: string): void {
  const picture = html`<img src="${poster}" alt=""><i class="fa fa-play" aria-hidden="true"></i>`;
  jQuery(
    String(html`<button type="button" id="vid${atomId}anker" class="videoAnker" aria-label="Play">${picture}</button>`),
  )
    .on("tap", () => openAddress(appAddress(`/views?mobile_video=${atomId}`)))
    .appendTo(place);
}

/**
 * Puts the player of a video into the element "vid<atom id>". A post is drawn several times, and can also be in a
 * dialog over its own page: the first such element without a player gets it. If there is none, nothing happens.
 */
export function setupVideoPlayer(
  atomId: number,
  thumbnail: string,
  url: string,
  streamUrl: string | undefined,
  { subtitles = [] }: Pick<VideoPlaybackInfo, "subtitles">,
): void {
  const place = document.querySelector(`#vid${atomId}:empty`);
  if (!place) return;
  const poster = thumbnail && `${ZELTO.appSettings?.cdn_url}/${thumbnail}`;
  if (opensOutside()) {
    buildVideoDiv(place, atomId, poster);
    return;
  }
  const video = document.createElement("video");
  video.className = "video-js";
  place.append(video);
  import("./player").then(
    ({ startPlayer }) => {
      if (video.isConnected) startPlayer(video, { atomId, poster, url, streamUrl, subtitles });
    },
    () => partMissing(place),
  );
}

declare global {
  interface Zelto {
    setupVideoPlayer: typeof setupVideoPlayer;
  }
}
