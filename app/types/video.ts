/** The addresses for playing and downloading a video. */
export interface VideoPlaybackInfo {
  /** An MP4 file. */
  url: string;
  /** The same video as a stream. */
  rtmp_url?: string;
  dl_url?: string;
  /** The captions; `type` is their name in the player. */
  subtitles?: { file: string; type: string }[];
}
