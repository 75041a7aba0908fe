/*
 * Chooses the component for one row of the editor and gives it the action that opens its dialog.
 * The type decides both the look and the `itemType` sent along.
 */
import NestedTreeLine from "app/_components/Menu/Components/NestedTreeLine";
import { SECTION_TYPES } from "app/_components/Menu/Helpers/menuTree";
import { editItem } from "app/_components/MenuEditor/Helpers/editItem";
import type { EditorRowProps } from "app/_components/MenuEditor/Helpers/editorTree";
import { useAppDispatch } from "app/_reducers/store";
import { memo } from "react";
import EditorCategory from "./EditorCategory";
import EditorLandingZone from "./EditorLandingZone";
import EditorLink from "./EditorLink";

/** One row of the edited menu. A press opens the dialog that changes the entry. */
const EditorItemRenderer = memo(function EditorItem({ data, isNested }: Omit<EditorRowProps, "edit">) {
  const dispatch = useAppDispatch();
  const { name, itemKey, parent, sortAfterKey, type } = data;
  const isCategory = SECTION_TYPES.includes(type);
  // Everything but categories and sections is edited as a link, landing zones included, although
  // those have a row component of their own.
  const itemType = isCategory ? "category" : "link";
  const edit = () => {
    dispatch(editItem({ name, itemKey, parent, itemType, sortAfterKey }));
  };
  const Row = isCategory ? EditorCategory : type === "landing_zone" ? EditorLandingZone : EditorLink;
  return (
    <>
      {isNested && <NestedTreeLine data={data} />}
      <Row data={data} isNested={isNested} edit={edit} />
    </>
  );
});

export default EditorItemRenderer;
