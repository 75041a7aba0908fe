/*
 * Draws a category's row in the menu, and in the editor that borrows these parts. The container is
 * the positioned box over which the toggle's ::after stretches, so the whole row acts as one
 * button. Both buttons inherit their colour from the container, which is why hovering over the row
 * brightens everything in it.
 */
import ElementIcon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { focusMark, onPhones } from "./LinkStyledComponents";

interface CategoryLook {
  isNested?: boolean;
  locked?: boolean;
  /**
   * Keeps the arrow visible although the row is `locked`, and sets the name 4px further from it.
   */
  inEditor?: boolean;
}

export const CategoryContainer = styled.div<CategoryLook>(
  {
    display: "flex",
    position: "relative",
    alignItems: "center",
    width: "100%",
    height: 33,
    color: "#b4bac3",
    "&:hover": { color: "var(--menu-text)" },
    "&:hover .categoryToggleIcon": { opacity: 1 },
    [onPhones]: { width: "98%" },
  },
  ({ isNested }) => ({ paddingLeft: isNested ? 28 : 15 }),
);

/** The category's name and arrow. A press anywhere on the row is a press on them. */
export const CategoryToggle = styled.button({
  display: "flex",
  flex: 1,
  alignItems: "center",
  minWidth: 0,
  height: "100%",
  padding: 0,
  border: 0,
  background: "none",
  color: "inherit",
  textAlign: "left",
  "&::after": { position: "absolute", inset: 0, content: '""' },
  "&:focus-visible": { outline: "none" },
  "&:focus-visible::after": focusMark,
  "&:focus-visible .categoryToggleIcon": { opacity: 1 },
});

/** The arrow. In an open menu it shows only while the row has the pointer or the keyboard, in a folded one always. */
export const ExpandIconContainer = styled.span<CategoryLook>(
  { flex: "none", width: 14, fontSize: 10, textAlign: "center", transition: "opacity var(--quick)" },
  ({ locked, inEditor }) => ({ opacity: locked && !inEditor ? 0 : 1 }),
  ({ locked }) => !locked && { marginLeft: 3 },
  ({ inEditor }) => inEditor && { marginRight: 4 },
  { [onPhones]: { opacity: 1 } },
);

/**
 * Can shrink to an ellipsis because the toggle around it has a `minWidth` of 0. Unless `locked`, a
 * margin of 27px moves the text away from the arrow.
 */
export const Name = styled.span<CategoryLook>(
  {
    overflow: "hidden",
    fontSize: 12,
    fontWeight: 600,
    letterSpacing: "0.04em",
    textOverflow: "ellipsis",
    textTransform: "uppercase",
    whiteSpace: "nowrap",
  },
  ({ locked }) => !locked && { marginLeft: 27 },
);

/**
 * Positioned so that, placed after the toggle, it lies above the toggle's ::after. Without that, a
 * press here would land on the toggle.
 */
export const Create = styled.button({
  display: "grid",
  position: "relative",
  flex: "none",
  placeItems: "center",
  width: 30,
  height: 33,
  marginRight: 5,
  padding: 0,
  border: 0,
  background: "none",
  color: "inherit",
  fontSize: 14,
  "&:hover": { color: "#fff" },
  "&:focus-visible": focusMark,
  [onPhones]: { width: 40 },
});

export const getIcon = (expand: boolean) => <ElementIcon name={expand ? "chevron-down" : "chevron-right"} />;
