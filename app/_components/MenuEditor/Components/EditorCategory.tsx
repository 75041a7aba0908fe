import {
  CategoryContainer,
  CategoryToggle,
  ExpandIconContainer,
  getIcon,
  Name,
} from "app/_components/Menu/Helpers/CategoryStyledComponents";
import type { EditorRowProps } from "app/_components/MenuEditor/Helpers/editorTree";

export default function EditorCategory({ data: { itemKey, name, parent }, isNested, edit }: EditorRowProps) {
  return (
    <CategoryContainer data-key={itemKey} data-parent={parent} isNested={isNested}>
      <CategoryToggle type="button" title={name} onClick={edit}>
        <ExpandIconContainer locked inEditor>
          {getIcon(true)}
        </ExpandIconContainer>
        <Name locked>{name}</Name>
      </CategoryToggle>
    </CategoryContainer>
  );
}
