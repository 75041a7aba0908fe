import "video.js/dist/video-js.min.css";
import { phoneShell } from "app/_helpers/phoneShell";
import { videoAnalytics } from "app/_helpers/videoAnalytics";
import { confirmMsg } from "app/_helpers/y/feedback";
import { flags, TABLET } from "app/_helpers/y/platform";
import type { VideoPlaybackInfo } from "app/types/video";
import videojs from "video.js/core";

type Player = ReturnType<typeof videojs>;

export interface Film {
  atomId: number;
  poster: string;
  url: string;
  streamUrl?: string | undefined;
  subtitles: NonNullable<VideoPlaybackInfo["subtitles"]>;
}

/** The members who can change the speed: the service's own testers. */
const membersWithSpeeds = [607193, 31];
const speeds = [0.75, 1, 1.25, 1.5];

const memberId = () => ZELTO.store.getState().userSettings.user_id ?? 0;

/**
 * Counts how much of a film the member watches. A paused film also tells its position while the member looks for a
 * scene, and that does not count.
 */
function measure(player: Player, atomId: number): void {
  const duration = () => player.duration() ?? 0;
  const tell = (position: number) => videoAnalytics.playing(atomId, duration(), position, memberId());
  player.on("seeking", () => {
    if (videoAnalytics.currentAtomId === atomId) videoAnalytics.lastDurationEvent = player.currentTime() ?? 0;
  });
  player.on("timeupdate", () => {
    const position = player.currentTime() ?? 0;
    if (!player.paused() && position < duration()) tell(position);
  });
  player.on("ended", () => tell(duration()));
}

const positions = new Map<number, number>();

/** After a comment on a film its post is drawn anew, with a new player. That player goes on where the last one was. */
function keepPosition(player: Player, atomId: number): void {
  const position = positions.get(atomId);
  if (position) player.one("loadedmetadata", () => player.currentTime(position));
  player.on("timeupdate", () => positions.set(atomId, player.ended() ? 0 : (player.currentTime() ?? 0)));
}

/** Shows a hint whenever the member switches captions on, off, or to another language. */
function warnOfCaptions(player: Player): void {
  const tracks = player.textTracks() as unknown as EventTarget & ArrayLike<TextTrack>;
  const shown = () => Array.from(tracks).findIndex(({ mode }) => mode === "showing");
  let before = shown();
  tracks.addEventListener("change", () => {
    if (shown() === before) return;
    before = shown();
    const text = "Closed Captioning is auto generated speech recognition and could be incorrect.";
    confirmMsg("DISCLAIMER", text, "Dismiss");
  });
}

/** Lets a phone turn the film sideways while it fills the screen. */
function turnWithScreen(player: Player): void {
  if (!flags.isNative || phoneShell.plugins.device?.platform !== "Android" || flags.device === TABLET) return;
  player.on("fullscreenchange", () => phoneShell.plugins.orientation?.lock(player.isFullscreen() ? "any" : "portrait"));
}

/** Removes the players whose post was left or drawn anew. */
function removeLostPlayers(): void {
  for (const player of videojs.getAllPlayers()) if (!player.el()?.isConnected) player.dispose();
}

export function startPlayer(video: HTMLVideoElement, { atomId, poster, url, streamUrl, subtitles }: Film): void {
  removeLostPlayers();
  const player = videojs(video, {
    controls: true,
    fill: true,
    preload: "metadata",
    poster,
    playbackRates: membersWithSpeeds.includes(memberId()) ? speeds : [],
    sources: [{ src: url, type: "video/mp4" }],
    tracks: subtitles.map(({ file, type }) => ({ kind: "captions", src: file, label: type })),
  });
  if (streamUrl) player.one("error", () => player.src(streamUrl));
  measure(player, atomId);
  keepPosition(player, atomId);
  warnOfCaptions(player);
  turnWithScreen(player);
}
