/*
 * Draws the rows of links and picks the icon for each. A selected row sets --icon-color, which the
 * icon's box reads, so the icon changes colour without knowing about the selection. Icons come
 * from `iconMap`, from a fixed chat symbol or from a picture whose address `pictureAddress` works
 * out. The phone query and the focus mark are shared with the styles of categories and the header.
 */
import ElementIcon from "app/_components/elements/Icon";
import { colorLuminance } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import styled from "app/theme/styled";
import { translateThemeSettings } from "app/theme/utils";

/** Devices for fingers: there, nothing may wait for a pointer before it shows. */
export const onPhones = "@media (max-width: 800px), (hover: none)";

/**
 * Drawn 2px inward, so the edge of a clipping parent can't cut it off. It takes the text colour of
 * whatever it marks.
 */
export const focusMark = { outline: "2px solid currentcolor", outlineOffset: -2 };

interface RowLook {
  isSelected?: boolean;
  isNested?: boolean;
  locked?: boolean;
}

/**
 * A function, so that the settings are read when a selected row is styled and not when the module
 * loads.
 */
const themeColour = () => translateThemeSettings({ app_settings: ZELTO.appSettings }).color.primary;

/**
 * The row's 4px border comes on top: icons start at 13px when not locked, at 20px when locked and
 * at 34px when locked and nested. Without the lock, nesting makes no difference.
 */
const insetOf = ({ isNested, locked }: RowLook) => {
  if (!locked) return 9;
  return isNested ? 30 : 16;
};

/**
 * The left border is there on every row, in the ground colour, so selecting a row recolours it
 * without moving its content. The selected background is repeated for hover, or the grey hover
 * tint would replace it.
 */
export const LinkContainer = styled.div<RowLook>(
  {
    display: "flex",
    position: "relative",
    alignItems: "center",
    width: "100%",
    height: 33,
    borderLeft: "4px solid var(--menu-ground)",
    borderRadius: "0 var(--radius) var(--radius) 0",
    transition: "background var(--quick)",
    "&:hover": { background: "rgb(255 255 255 / 8%)" },
    "&:active": { background: "rgb(255 255 255 / 14%)" },
    "&:hover .favoriteIcon, .favoriteIcon:focus-visible": { opacity: 0.7 },
    [onPhones]: { width: "98%" },
  },
  (look) => ({ paddingLeft: insetOf(look) }),
  ({ isSelected }) =>
    isSelected && {
      "--icon-color": "var(--theme-text-a)",
      borderColor: colorLuminance(themeColour(), 0.1),
      "&, &:hover": { background: "var(--theme-color-a)" },
      color: "var(--theme-text-a)",
    },
);

/** The link's icon and name. A press anywhere on the row is a press on them. */
export const LeftInnerContrainer = styled.a({
  display: "flex",
  flex: 1,
  alignItems: "center",
  minWidth: 0,
  color: "inherit",
  textDecoration: "none",
  "&::after": { position: "absolute", inset: "0 0 0 -4px", content: '""' },
  "&:focus-visible": { outline: "none" },
  "&:focus-visible::after": focusMark,
});

/**
 * The positioned box from whose corner the presence and unread bubbles are measured. The grey is
 * the fallback for rows that set no --icon-color.
 */
export const IconContainer = styled.span({
  display: "grid",
  position: "relative",
  flex: "none",
  placeItems: "center",
  width: 30,
  height: 30,
  color: "var(--icon-color, #a9b0b9)",
});

export const Icon = styled.img({
  width: 22,
  height: 22,
  borderRadius: "50%",
  background: "#8b929b",
  objectFit: "cover",
});

export const PresenceBubble = styled.span({
  position: "absolute",
  top: 5,
  left: 0,
  zIndex: 1,
  width: 8,
  height: 8,
  borderRadius: "50%",
  background: "#27c527",
});

/** Grows with its number. */
export const UnreadBubble = styled.span({
  position: "absolute",
  top: 0,
  left: 15,
  minWidth: 15,
  height: 15,
  padding: "0 2px",
  borderRadius: 8,
  background: "color-mix(in srgb, var(--theme-color-a) 80%, black)",
  color: "var(--theme-text-a)",
  fontSize: 9,
  fontWeight: 600,
  lineHeight: "15px",
  textAlign: "center",
});

/** The folded menu ends before the names. */
export const Name = styled.span<RowLook>(
  { overflow: "hidden", fontSize: 14, textOverflow: "ellipsis", whiteSpace: "nowrap" },
  ({ locked }) => ({ marginLeft: locked ? 10 : 16 }),
);

/**
 * Positioned to lie above the ::after of the link before it, so its buttons get their own presses.
 * It doesn't shrink; a long name gives way instead.
 */
export const RightInnerContainer = styled.span({ position: "relative", flex: "none", marginRight: 5 });

/**
 * Invisible until the row's hover rule or the button's own focus raises it to 0.7. The doubled &
 * is needed for full opacity: with a single one, the row's rule is more specific and would hold it
 * at 0.7.
 */
export const FavoriteIcon = styled.button({
  display: "grid",
  placeItems: "center",
  width: 30,
  height: 33,
  padding: 0,
  border: 0,
  background: "none",
  color: "inherit",
  fontSize: 12,
  opacity: 0,
  transition: "opacity var(--quick)",
  "&&:hover": { opacity: 1 },
  "&:focus-visible": focusMark,
  [onPhones]: { width: 40, opacity: 0.7 },
});

/** The icons that the service names for the built-in links. */
export const iconMap: Record<string, string> = {
  faHome: "house",
  faComments: "comments",
  faEnvelope: "envelope",
  faStar: "star",
  faBookmark: "bookmark",
  faEdit: "pen-to-square",
  faUser: "user",
  faChartPie: "chart-pie",
  faPlusCircle: "circle-plus",
  faGraduationCap: "graduation-cap",
  faBook: "book",
  faListAlt: "rectangle-list",
  faChartBar: "chart-bar",
  faCalendar: "calendar",
  faUsers: "users",
  faDatabase: "database",
  faUserHardHat: "helmet-safety",
  faUserHeadset: "headset",
  faTasks: "list-check",
};

/**
 * A full web address is kept, and anything else is taken as a path below `cdn_url`. An empty icon,
 * or an address containing "app-icon", gives the app's own icon, which may be undefined.
 */
export function pictureAddress(icon = ""): string | undefined {
  const { cdn_url = "", app_icon_url } = ZELTO.appSettings ?? {};
  const own = /^https?:\/\//i.test(icon) ? icon : `${cdn_url}/${icon}`;
  const address = !icon || own.includes("app-icon") ? app_icon_url : own;
  // Only pictures from the CDN are passed to `imageSize`, at the 22px of `Icon`. `cdn_url` is
  // tested first because every string includes the empty one.
  return address && cdn_url && address.includes(cdn_url) ? imageSize(address, 22, 22, true) : address;
}

/**
 * The order counts: a default link is decided by `iconMap` even if its loop is a chat, and a chat
 * gets the symbol even if it has a picture.
 */
export function getLinkIcon({
  loopType,
  linkType,
  linkIcon = "",
}: {
  loopType?: string;
  linkType?: string;
  linkIcon?: string;
}) {
  // A name that `iconMap` lacks gives no icon at all; it doesn't fall through to the picture.
  if (linkType === "default") return iconMap[linkIcon] && <ElementIcon name={iconMap[linkIcon]} />;
  if (loopType === "chat") return <ElementIcon name="comments" family="regular" />;
  return <Icon src={pictureAddress(linkIcon)} decoding="async" alt="" />;
}
