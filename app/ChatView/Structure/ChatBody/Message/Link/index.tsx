import type { ComponentType } from "react";
import { InternalLink } from "./InternalLink";
import { PostLink } from "./PostLink";
import { RoomLink } from "./RoomLink";

export { InternalLink };

interface PlaceProps {
  id: string;
  pathName: string;
}

/** Links into the app that say where they lead, by the first part of their path. */
export const linkTypeMap: Partial<Record<string, ComponentType<PlaceProps>>> = {
  loops: RoomLink,
  rooms: RoomLink,
  posts: PostLink,
};

interface Props {
  url: string;
  /** The address as it was written. */
  text: string;
}

/** An address in a message. The link's class tells the frame how to open it. */
export function Link({ url, text }: Props) {
  // The settings come from the store: those of the chat's own provider may arrive after the messages.
  const { domain_name } = ZELTO.store.getState().appSettings.app_settings;
  const { host, hostname, pathname } = URL.canParse(url) ? new URL(url) : { host: "", hostname: "", pathname: "" };
  if (host && (host === domain_name || hostname === "localhost")) {
    const [, type = "", place = ""] = pathname.split("/");
    const Place = linkTypeMap[type];
    const [id = ""] = place.split("-");
    return Place ? <Place id={id} pathName={pathname} /> : <InternalLink pathName={pathname} />;
  }
  return (
    <a href={url} className="offsite">
      {text}
      <span className="offsiteLink" />
    </a>
  );
}
