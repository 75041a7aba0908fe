/*
 * Joins a round button and a drop-down menu through one piece of state, the element that the menu
 * hangs from. A press stores the button there and closing clears it.
 */
import { t } from "app/_helpers/translator";
import { useState } from "react";
import DropDownMenu, { type DropDownMenuItem } from "./DropDownMenu";
import RoundButton, { type RoundButtonProps } from "./RoundButton";

interface Props extends Partial<RoundButtonProps> {
  items: DropDownMenuItem[];
  /** Accepted from callers, without effect. */
  roomId?: number;
}

/**
 * `roomId` is taken out so that it does not reach the button with the other props.
 */
export default function MoreButton({ items, roomId, ...button }: Props) {
  // Doubles as the open flag: null means closed, so the menu is never open without an anchor.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  return (
    <>
      <RoundButton
        icon="ellipsis"
        title={t("more_options")}
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        onClick={(event) => setAnchor(event.currentTarget)}
        {...button}
      />
      <DropDownMenu
        keepMounted
        items={items}
        anchorEl={anchor}
        open={anchor !== null}
        onClose={() => setAnchor(null)}
      />
    </>
  );
}
