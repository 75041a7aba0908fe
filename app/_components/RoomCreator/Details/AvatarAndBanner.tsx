/*
 * Shows the room's banner as a background with the icon uploader in its middle. New picks of
 * either image go up through uploadImage.
 */
import { useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import AvatarUploader, { type Picked } from "./AvatarUploader";

const Banner = styled.div({
  display: "grid",
  placeItems: "center",
  height: 120,
  borderRadius: "var(--radius)",
  background: "var(--theme-color-a) top / cover no-repeat",
  boxShadow: "var(--shadow)",
});

export interface AvatarAndBannerProps {
  loop_icon: string;
  loop_bg: string;
  uploadImage: (picked: Picked) => void;
}

export default function AvatarAndBanner({ loop_icon, loop_bg, uploadImage }: AvatarAndBannerProps) {
  const { cdn_url } = useAppSelector((state) => state.appSettings.app_settings);
  // A room without a banner has only the content host's address.
  const hasBanner = loop_bg !== "" && loop_bg !== `${cdn_url}/`;
  // JSON.stringify quotes the address, so that spaces or brackets in it do not end url() early.
  // Only the image is set here, so the colour, position and size from Banner still apply.
  return (
    <Banner style={hasBanner ? { backgroundImage: `url(${JSON.stringify(loop_bg)})` } : undefined}>
      <AvatarUploader avatar={loop_icon} cb={uploadImage} />
    </Banner>
  );
}
