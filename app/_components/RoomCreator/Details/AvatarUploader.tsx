/*
 * Shows the room's icon with a camera button that opens a menu, whose entries each click one of
 * two hidden file fields. The chosen files travel from the field through take to cb, marked as
 * icon or banner. Nothing is uploaded here, and the only state is the element to which the menu is
 * anchored.
 */
import DropDownMenu from "app/_components/Buttons/DropDownMenu";
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import { t } from "app/_helpers/translator";
import { useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { type ChangeEvent, useRef, useState } from "react";

const Frame = styled.div({ position: "relative", width: 100, height: 100 });

const Picture = styled.img({
  width: "100%",
  height: "100%",
  border: "2px solid #fff",
  borderRadius: "50%",
  background: "var(--paper)",
  objectFit: "cover",
});

const Upload = styled.button(pressLook, {
  position: "absolute",
  top: 60,
  right: -25,
  width: 50,
  height: 50,
  border: 0,
  borderRadius: "50%",
  background: "rgb(0 0 0 / 60%)",
  color: "#fff",
  fontSize: 18,
});

/**
 * The type says which image the files are for. From this component, files holds at least one
 * entry.
 */
export type Picked = { type: "loop_icon" | "loop_bg"; files: File[] };

interface Props {
  avatar: string;
  cb: (picked: Picked) => void;
}

/** The room's icon, with a button to choose another icon or banner. */
export default function AvatarUploader({ avatar, cb }: Props) {
  // The app's own icon stands in while the room has none, that is, while avatar is empty.
  const { app_icon_url } = useAppSelector((state) => state.appSettings.app_settings);
  // This is also the open flag: null means that the menu is closed.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // Through these refs the menu entries open the browser's file dialog, as the fields themselves
  // are never seen.
  const icon = useRef<HTMLInputElement>(null);
  const banner = useRef<HTMLInputElement>(null);
  // Called once for each field, this returns a change handler that remembers which image the field
  // is for.
  const take = (type: Picked["type"]) => (event: ChangeEvent<HTMLInputElement>) => {
    // The copy must be made before the field is emptied below, since emptying it also clears its
    // list of files.
    const files = [...(event.target.files ?? [])];
    // An empty field also reports the same file when it is chosen again.
    event.target.value = "";
    // A change that leaves the field without files is not reported, so the present image stays.
    if (files.length > 0) cb({ type, files });
  };
  return (
    <Frame>
      <Picture src={avatar || app_icon_url} alt="" />
      <Upload
        type="button"
        aria-label={t("room_icon_and_banner")}
        aria-haspopup="menu"
        onClick={(event) => setAnchor(event.currentTarget)}
      >
        <Icon name="camera" />
      </Upload>
      <input ref={icon} hidden type="file" name="roomAvatar" accept="image/*" onChange={take("loop_icon")} />
      <input ref={banner} hidden type="file" name="roomBanner" accept="image/*" onChange={take("loop_bg")} />
      <DropDownMenu
        open={anchor !== null}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        items={[
          { label: t("upload_icon"), icon: "circle-user", onClick: () => icon.current?.click() },
          { label: t("upload_banner"), icon: "image", onClick: () => banner.current?.click() },
        ]}
      />
    </Frame>
  );
}
