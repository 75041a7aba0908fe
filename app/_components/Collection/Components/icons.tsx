import RoomAvatar from "app/_components/FormElements/RoomAvatar";
import styled from "app/theme/styled";

const size = { width: 45, height: 45 };

const NoPicture = styled.span({ ...size, display: "block", borderRadius: "50%", background: "#ccc" });

/** A collection without a picture is not the app: it does not borrow the app's. */
export function SubHeaderIcon({ src }: { src?: string }) {
  return src ? <RoomAvatar src={src} style={{ ...size, display: "block" }} /> : <NoPicture />;
}

/** The place of a picture, also where there is none, so that all names stand in one line. */
const LinkIcon = styled.span({ display: "grid", flex: "none", placeItems: "center", width: 60, height: 60 });

export function getIcon({ loop_icon, icon }: { loop_icon?: string; icon?: string }) {
  return <LinkIcon>{(loop_icon || icon !== undefined) && <RoomAvatar src={loop_icon || icon} />}</LinkIcon>;
}
