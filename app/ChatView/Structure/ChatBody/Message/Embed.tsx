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
  // The video's address stands in the message.
  [onPaper]: { display: "none" },
});

/** The videos that play in a message, by who shows them. */
const titles: Partial<Record<string, string>> = { youtube: "YouTube Video", vimeo: "Vimeo Video" };

/** A player, where an address leads to a video. */
export function Embed({ url }: { url: string }) {
  const video = videoAt(url);
  const title = video && titles[video.provider];
  return title ? <Frame src={playerOf(video.provider, video.id)} title={title} loading="lazy" allowFullScreen /> : null;
}
