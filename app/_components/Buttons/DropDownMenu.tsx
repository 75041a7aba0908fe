/*
 * Draws a Material UI menu from a list of items, one row with an icon and a label for each. The
 * caller owns the open state and passes `open`, `anchorEl` and `onClose`. A click on a row runs
 * the item's own handler and then calls `onClose`, so the menu closes only if the caller reacts to
 * it. Further menu props are spread last and win over the placement set here.
 */
import Menu, { type MenuProps } from "@mui/material/Menu";
import MenuItem from "@mui/material/MenuItem";
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import type { MouseEventHandler } from "react";

const StyledMenu = styled(Menu)({
  "& .MuiMenu-paper": { border: "2px solid #d3d4d5", borderRadius: 0 },
  "& .MuiMenu-list": { padding: 0 },
});

const Row = styled(MenuItem)({
  minWidth: "11rem",
  minHeight: "var(--control-height)",
  fontSize: "0.875rem",
  ":not(:last-child)": { borderBottom: "1px solid #d3d4d5" },
  ":hover": { background: "#e2e4e6" },
});

const Picture = styled.span<{ $inCircle?: boolean }>(
  {
    flex: "none",
    display: "inline-grid",
    placeItems: "center",
    width: "1.6rem",
    height: "1.6rem",
    marginRight: "var(--space-2)",
  },
  ({ $inCircle }) => $inCircle && { border: "1px solid currentColor", borderRadius: "50%" },
);

export interface DropDownMenuItem {
  /** Each item of a menu needs a label of its own. */
  label: string;
  /** The icon's name in the icon set. */
  icon: string;
  onClick?: MouseEventHandler;
  iconInCircle?: boolean;
}

interface Props extends MenuProps {
  items?: DropDownMenuItem[];
}

/** A menu below the right end of its anchor. Every choice closes the menu. */
export default function DropDownMenu({ items = [], onClose, ...menu }: Props) {
  return (
    <StyledMenu
      anchorOrigin={{ vertical: "bottom", horizontal: "right" }}
      transformOrigin={{ vertical: "top", horizontal: "right" }}
      transitionDuration={0}
      onClose={onClose}
      {...menu}
    >
      {items.map(({ label, icon, onClick, iconInCircle }) => (
        <Row
          key={label}
          onClick={(event) => {
            // The item's handler comes first, so if it throws, `onClose` is not called and the
            // menu stays open.
            onClick?.(event);
            // The callback has to name a reason. A choice gives the same one as a click outside
            // the menu, so `onClose` cannot tell the two apart by it.
            onClose?.(event, "backdropClick");
          }}
        >
          <Picture $inCircle={iconInCircle}>
            <Icon name={icon} />
          </Picture>
          {label}
        </Row>
      ))}
    </StyledMenu>
  );
}
