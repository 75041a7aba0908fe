/*
 * Puts the jump-to field beside a button that opens the dialog for a new category. The text and
 * its handlers belong to the parent and pass straight through to the field, which always has its
 * `locked` look here.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import JumpToField from "app/_components/Menu/Components/JumpToField";
import { ButtonIconContainer, parentContainerStyles } from "app/_components/Menu/Helpers/HeaderStyledComponents";
import { editItem } from "app/_components/MenuEditor/Helpers/editItem";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";

interface Props {
  text: string;
  onType: (text: string) => void;
  onClear: () => void;
}

/**
 * Has the same fields as an existing entry's data, with name and key still empty. `as const` keeps
 * `parent` and the others as literal types instead of plain strings.
 */
const newCategory = { name: "", itemKey: "", parent: "main", itemType: "category", sortAfterKey: "top" } as const;

/** Finds an entry, and makes categories. */
export default function EditorHeader(field: Props) {
  const dispatch = useAppDispatch();
  return (
    <Container noShadow styles={parentContainerStyles}>
      <JumpToField {...field} locked />
      <ButtonIconContainer
        type="button"
        title={t("create_new_category")}
        styles={{ padding: 0, fontSize: 16 }}
        onClick={() => dispatch(editItem(newCategory))}
      >
        <Icon name="circle-plus" />
      </ButtonIconContainer>
    </Container>
  );
}
