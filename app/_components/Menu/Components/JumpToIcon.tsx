import Icon from "app/_components/elements/Icon";

/** Finds its way through a list. */
export default function JumpToIcon() {
  return <Icon name="magnifying-glass fa-fw" />;
}
