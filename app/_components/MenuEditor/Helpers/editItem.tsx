import { openGenericModal } from "app/_actions/modalActions";
import EditorModal, { type EditedItem } from "app/_components/MenuEditor/Components/EditorModal";
import { t } from "app/_helpers/translator";
import type { Thunk } from "app/_reducers/store";

/** Asks what is to be changed about an entry; without a key, about a new category. */
export const editItem = (item: EditedItem): Thunk =>
  openGenericModal({
    title: t(item.itemKey ? "edit" : "create_new_category"),
    showButton: false,
    body: <EditorModal {...item} />,
  });
