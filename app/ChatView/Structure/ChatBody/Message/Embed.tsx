import { playerOf, videoAt } from "app/_helpers/y/richText/webAddresses";
import { onPaper } from "app/ChatView/layout";
import styled from "app/theme/styled";

const Frame = styled.iframe({
  display: "block",
  width: "100%",
  maxWidth: "36rem",
  height: 325,
  marginTop: "1.2rem",
  border: 0,
  // On paper the video's address in the message is enough.
  [onPaper]: { display: "none" },
});

/** The titles of the players, by the providers whose videos play in a message. */
const titles: Partial<Record<string, string>> = { youtube: "YouTube Video", vimeo: "Vimeo Video" };

/** A player, if the address leads to a video. */
export function Embed({ url }: { url: string }) {
  const video = videoAt(url);
  const title = video && titles[video.provider];
  return title ? <Frame src={playerOf(video.provider, video.id)} title={title} loading="lazy" allowFullScreen /> : null;
}
