import styled from "app/theme/styled";
import type { CSSProperties } from "react";

const Picture = styled.img({
  width: 60,
  height: 60,
  border: "2px solid #f3f3f3",
  borderRadius: "50%",
  background: "#e2e2e2",
  objectFit: "cover",
});

/** The picture of a room, or of the app where the room has none. */
export default function RoomAvatar({ src, style }: { src?: string; style?: CSSProperties }) {
  const { cdn_url, app_icon_url } = ZELTO.appSettings ?? {};
  const ofRoom = src?.includes("http") ? src : `${cdn_url}/${src}`;
  return <Picture src={src ? ofRoom : app_icon_url} style={style} alt="" />;
}
