import RoomAvatar from "app/_components/FormElements/RoomAvatar";
import styled from "app/theme/styled";

const NoPicture = styled.span({ flex: "none", width: 60, height: 60, borderRadius: "50%", background: "#d5d8dc" });

const small = { display: "block", width: 45, height: 45 };

/** A collection without a picture does not show the app's, which would look like the app itself. */
export const SubHeaderIcon = ({ src }: { src?: string }) =>
  src ? <RoomAvatar src={src} style={small} /> : <NoPicture style={small} />;

/** An empty address means the app's picture, a missing one no picture. */
export function getIcon({ loop_icon, icon }: { loop_icon?: string; icon?: string }) {
  const src = loop_icon || icon;
  return src === undefined ? <NoPicture /> : <RoomAvatar src={src} style={{ flex: "none" }} />;
}
