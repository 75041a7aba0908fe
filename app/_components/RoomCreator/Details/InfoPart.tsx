/*
 * Lays out the details page, with the icon and banner above the fields of InfoComponent. It keeps
 * no state and hands each part its own bundle of props.
 */
import { t } from "app/_helpers/translator";
import InfoIcon from "../Components/InfoIcon";
import { Heading, Page, SoftLabel } from "../Components/layout";
import AvatarAndBanner, { type AvatarAndBannerProps } from "./AvatarAndBanner";
import InfoComponent, { type InfoComponentProps } from "./InfoComponent";

export interface InfoPartProps {
  roomDetailsProps: InfoComponentProps;
  avatarBannerProps: AvatarAndBannerProps;
  openIconBannerModal: () => void;
}

/** The first page: the room's name and look, and who sees the room. */
export default function InfoPart({ roomDetailsProps, avatarBannerProps, openIconBannerModal }: InfoPartProps) {
  // The same text is the visible label and the name of the info button, so a screen reader says
  // what the info is about.
  const title = t("room_icon_and_banner");
  return (
    <Page>
      <Heading>Details</Heading>
      <div>
        <SoftLabel>
          {title}
          <InfoIcon label={title} onClick={openIconBannerModal} />
        </SoftLabel>
        <AvatarAndBanner {...avatarBannerProps} />
      </div>
      <InfoComponent {...roomDetailsProps} />
    </Page>
  );
}
