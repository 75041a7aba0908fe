import Icon from "app/_components/elements/Icon";

/** The icon of a field that finds entries of a menu. */
export default function JumpToIcon() {
  return <Icon name="magnifying-glass fa-fw" />;
}
