/*
 * Makes the picture and the name of an item one link. An item with an `href` leads there, one
 * without it to the posts of its `loop_id`, and both addresses pass through `menuAddress`.
 */
import { menuAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import styled from "app/theme/styled";
import type { CollectionItem } from "../collectionItems";
import { getIcon } from "./icons";

/**
 * The hover rule underlines the last child, so the name has to stay behind the picture.
 */
const Link = styled.a({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-3)",
  borderRadius: "var(--radius)",
  color: "var(--theme-ink-a)",
  textDecoration: "none",
  "&:hover > :last-child": { textDecoration: "underline" },
});

/**
 * `minWidth: 0` and `anywhere` let a long word break instead of pushing the name out of the card.
 */
const Name = styled.span({ minWidth: 0, fontSize: 16, fontWeight: 600, overflowWrap: "anywhere" });

/** Opens the room or the link. */
export default function ItemHeader({ item }: { item: CollectionItem }) {
  return (
    <Link
      className="appLink"
      href={menuAddress(item.href || `/loops/${item.loop_id}/posts`)}
      title={t("navigate_to_room")}
    >
      {getIcon(item)}
      <Name>{decodeEntities()(item.name)}</Name>
    </Link>
  );
}
