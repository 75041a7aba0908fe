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
  /** As it was written. */
  text: string;
}

/** An address in a message. The frame answers its taps, by its class. */
export function Link({ url, text }: Props) {
  // Those of the chat's own provider may come after the messages.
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
