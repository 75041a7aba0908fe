import type { MenuTreeNode } from "app/_components/Menu/Helpers/menuTree";
import styled from "app/theme/styled";

const Line = styled.span({
  position: "absolute",
  top: 0,
  left: 26,
  zIndex: 1,
  width: 10,
  height: 33,
  borderLeft: "1px solid #6d747d",
  pointerEvents: "none",
});

/** The line beside a row. Those of all rows of a category join into one. */
export default function NestedTreeLine({ data }: { data: MenuTreeNode }) {
  return data.defaultHeight > 0 && <Line className="nestedTreeLine" />;
}
