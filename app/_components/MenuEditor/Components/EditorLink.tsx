/*
 * Draws the row of a link in the menu editor, built from the same styled parts as the menu itself.
 * The button holds icon and name only, so the badge beside it, shown when the parent counts as
 * unsorted, does not open the dialog.
 */
import { getLinkIcon, IconContainer, LinkContainer, Name } from "app/_components/Menu/Helpers/LinkStyledComponents";
import type { EditorRowProps } from "app/_components/MenuEditor/Helpers/editorTree";
import { MenuEditorHelper } from "app/_helpers/MenuEditorHelper";
import styled from "app/theme/styled";
import { EditorButton } from "./EditorButton";

const Badge = styled.span({
  flex: "none",
  marginRight: 10,
  padding: "1px 6px",
  border: "1px solid #6d747d",
  borderRadius: 3,
  color: "#b4bac3",
  fontSize: 12,
});

export default function EditorLink({ data: { itemKey, name, parent, info }, isNested, edit }: EditorRowProps) {
  // `info` is what `walkEditor` leaves over of the found entry after taking type, name and height.
  const { loop_type: loopType, link_type: linkType, icon: linkIcon } = info;
  return (
    <LinkContainer data-key={itemKey} data-parent={parent} isNested={isNested} locked>
      <EditorButton type="button" title={name} onClick={edit}>
        <IconContainer>{getLinkIcon({ loopType, linkType, linkIcon })}</IconContainer>
        <Name locked>{name}</Name>
      </EditorButton>
      {MenuEditorHelper.isUnsorted(parent) && <Badge>unsorted</Badge>}
    </LinkContainer>
  );
}
