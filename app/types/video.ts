/** Where a video can be played and had. */
export interface VideoPlaybackInfo {
  /** An MP4 file. */
  url: string;
  /** The same as a stream. */
  rtmp_url?: string;
  dl_url?: string;
  /** Captions; `type` is what the member reads. */
  subtitles?: { file: string; type: string }[];
}
