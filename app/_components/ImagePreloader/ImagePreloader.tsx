import { pressable } from "app/_components/FormElements/pressable";
import styled from "app/theme/styled";
import { type MouseEventHandler, useState } from "react";

const maxHeight = 300;

const Box = styled.div({ maxWidth: "100%", maxHeight, overflowX: "auto" });
const Picture = styled.img({ display: "block", maxHeight: "100%", borderRadius: "var(--radius)" });

interface Props {
  src?: string;
  /** The picture's height in pixels, if it is known: then nothing moves when the picture arrives. */
  height?: number | null;
  duration?: string;
  ease?: string;
  onClick?: MouseEventHandler<HTMLElement>;
}

/** Keeps a picture's place and fades it in once it has loaded. */
export default function ImagePreloader(props: Props) {
  const { src, height, duration = "300ms", ease = "cubic-bezier(0.215, 0.61, 0.355, 1)", onClick } = props;
  const [loaded, setLoaded] = useState(false);
  return (
    <Box
      tabIndex={0}
      style={{ height: Math.min(height || maxHeight, maxHeight), background: loaded ? undefined : "#f3f3f3" }}
      {...pressable(onClick)}
    >
      <Picture
        src={src}
        alt=""
        onLoad={() => setLoaded(true)}
        style={{ opacity: loaded ? 1 : 0, transition: `opacity ${duration} ${ease}` }}
      />
    </Box>
  );
}
