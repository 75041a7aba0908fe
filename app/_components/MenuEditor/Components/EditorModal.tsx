/*
 * Shows the form in which one entry of the menu is renamed, moved, hidden or deleted, or a new
 * category is made. The props give the entry's place when the dialog opened, the state holds what
 * has been chosen since, and `getPermissions` decides which controls appear. Saving compares the
 * two, refuses a category put inside itself, and otherwise dispatches an action. An empty
 * `itemKey` turns the same form into the one for a new category.
 */
import { createNewCategory, deleteItem, saveItem } from "app/_actions/menuEditorActions";
import ErrorBanner from "app/_components/elements/Error";
import Button from "app/_components/FormElements/Button";
import Input from "app/_components/FormElements/Input";
import Select from "app/_components/FormElements/Select";
import { useEditedMenu } from "app/_components/MenuEditor/Helpers/useEditedMenu";
import {
  constructParentsOptions,
  constructSortAfter,
  getPermissions,
  isInsideItself,
} from "app/_components/MenuEditor/Helpers/utils";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import styled from "app/theme/styled";
import { type FormEvent, useState } from "react";

const Frame = styled.div({ width: 380, maxWidth: "100%", marginBottom: -10 });

/** The buttons have the same distance inside the form and after it. */
const buttonGap = { margin: "0 0 10px" };

const Notice = styled.p({
  margin: "0 0 14px",
  padding: "var(--space-2) var(--space-3)",
  borderRadius: "var(--radius)",
  background: "#f3f3f3",
  textAlign: "center",
});

const fieldGap = { marginBottom: 14 };

export interface EditedItem {
  name?: string | undefined;
  /** Empty for a category that is still to be made. */
  itemKey: string;
  parent: string;
  itemType: "category" | "link";
  /**
   * The key of the entry before it, or "top" when there is none.
   */
  sortAfterKey: string;
}

export default function EditorModal({ name = "", itemKey, parent, itemType, sortAfterKey }: EditedItem) {
  const dispatch = useAppDispatch();
  const { menu, categoryKeysMarkedForRemoval } = useEditedMenu();
  // True when the entry's category is marked for removal. That category is no longer among the
  // parent options, so the form starts at "main" and "top" instead.
  const isOrphan = categoryKeysMarkedForRemoval.includes(parent);
  const [newName, setName] = useState(name);
  const [newParent, setParent] = useState(isOrphan ? "main" : parent);
  const [newSortAfter, setSortAfter] = useState(isOrphan ? "top" : sortAfterKey);
  const [isRefused, setRefused] = useState(false);
  const { inputDisabled, allowParentChange, allowDelete, allowHide, showMsg } = getPermissions({
    itemKey,
    itemType,
    parent,
  });

  /** In another category the entry has other neighbours, so it starts at the top. */
  const chooseParent = (key: string) => {
    setParent(key);
    // The old neighbour is not among the options of another category. Going from "a" to "b" and
    // back therefore leaves "top", even if the entry stood after "l1" before.
    setSortAfter("top");
    // The refusal was about the parent chosen before.
    setRefused(false);
  };
  /** Others may have renamed the category since this dialog was opened. */
  const nameFor = (typed: string) => (typed === name && menu.categories_info[itemKey]?.title) || typed;
  const save = (event: FormEvent) => {
    event.preventDefault();
    // The save button is gone while the name is blank, but the Enter key can still submit the
    // form.
    if (!newName.trim()) return;
    // With parent "a" and neighbour "l1" both unchanged, only the name can differ and this is
    // true; choosing "top" makes it false. An orphan has to move in any case, since its category
    // goes away.
    const staysPut = !isOrphan && newParent === parent && newSortAfter === sortAfterKey;
    const edit = { itemKey, newName: nameFor(newName), newParent, newSortAfter, itemType, staysPut };
    // The check for nesting comes after this one because a category without a key has no entries
    // yet.
    if (!itemKey) dispatch(createNewCategory(edit));
    else if (isInsideItself(itemKey, newParent, menu.parents)) setRefused(true);
    else dispatch(saveItem(edit));
  };
  const hide = () =>
    dispatch(saveItem({ itemKey, newName: nameFor(name), newParent: "hiddenSection", newSortAfter: "top", itemType }));

  return (
    <Frame>
      {showMsg && <Notice>{showMsg}</Notice>}
      <form onSubmit={save}>
        <Input
          title={t("name")}
          value={name}
          disabled={inputDisabled}
          wrapperCSS={fieldGap}
          autoComplete="off"
          handleChange={({ target }) => setName(target.value)}
        />
        {allowParentChange && (
          <Select
            label={t("parent_category")}
            options={constructParentsOptions({ categories: menu.categories_info, categoryKeysMarkedForRemoval })}
            value={newParent}
            style={fieldGap}
            onChange={({ target }) => chooseParent(target.value)}
          />
        )}
        {isRefused && <ErrorBanner style={fieldGap}>{t("category_in_itself")}</ErrorBanner>}
        <Select
          label={t("sort_after")}
          options={constructSortAfter({ itemKey, currentParent: newParent, menu, categoryKeysMarkedForRemoval })}
          value={newSortAfter}
          style={{ marginBottom: 20 }}
          onChange={({ target }) => setSortAfter(target.value)}
        />
        {newName.trim() && (
          <Button type="submit" styles={buttonGap}>
            {t("save")}
          </Button>
        )}
      </form>
      {allowHide && (
        <Button type="grey" styles={buttonGap} onClick={hide}>
          Hide From Menu
        </Button>
      )}
      {allowDelete && (
        <Button type="delete" styles={buttonGap} onClick={() => dispatch(deleteItem({ itemKey }))}>
          {t("delete")}
        </Button>
      )}
    </Frame>
  );
}
