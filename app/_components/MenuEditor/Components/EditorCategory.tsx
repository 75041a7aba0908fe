/*
 * Draws a category's row in the editor from the menu's own parts. `locked` is fixed, which gives
 * the open menu's spacing, and the arrow points down in every row, since a press runs `edit` and
 * folds nothing.
 */
import {
  CategoryContainer,
  ExpandIconContainer,
  getIcon,
  Name,
} from "app/_components/Menu/Helpers/CategoryStyledComponents";
import type { EditorRowProps } from "app/_components/MenuEditor/Helpers/editorTree";
import { EditorButton } from "./EditorButton";

export default function EditorCategory({ data: { itemKey, name, parent }, isNested, edit }: EditorRowProps) {
  return (
    <CategoryContainer data-key={itemKey} data-parent={parent} isNested={isNested}>
      <EditorButton type="button" title={name} onClick={edit}>
        <ExpandIconContainer locked inEditor>
          {getIcon(true)}
        </ExpandIconContainer>
        <Name locked>{name}</Name>
      </EditorButton>
    </CategoryContainer>
  );
}
