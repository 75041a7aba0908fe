import { onCleanup, onFilter, setRefreshFalse, startMenuEditor } from "app/_actions/menuEditorActions";
import { openGenericModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import Button from "app/_components/FormElements/Button";
import { useJumpTo } from "app/_components/Menu/Hooks/useJumpTo";
import HeaderBar from "app/_components/RightPanelElements/HeaderBar";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useEffect, useEffectEvent, useRef } from "react";
import EditorHeader from "./Components/EditorHeader";
import EditorTreeRenderer from "./Components/EditorTreeRenderer";
import SaveConfirmModal from "./Components/SaveConfirmModal";

const Screen = styled.div({ display: "flex", flexDirection: "column", height: "100%", color: "var(--text)" });

const Content = styled.div({
  display: "flex",
  flex: 1,
  flexDirection: "column",
  alignItems: "center",
  minHeight: 0,
  padding: "var(--space-5) var(--space-4)",
  overflow: "hidden auto",
  background: "#f3f3f3",
});

const Instruction = styled.p({
  maxWidth: "100%",
  margin: "0 0 20px",
  color: "var(--text-soft)",
  fontSize: 16,
  lineHeight: 1.5,
  textAlign: "center",
  textWrap: "balance",
});

const Panel = styled.div({
  display: "flex",
  // In a low window the rows get less room, so that the buttons below them stay in sight.
  flex: "0 1 500px",
  flexDirection: "column",
  width: 300,
  minHeight: 200,
  overflow: "hidden",
  borderRadius: "var(--radius)",
  background: "var(--menu-ground)",
  color: "var(--menu-text)",
  boxShadow: "var(--shadow)",
  // The panel has the keyboard only when a row has lost it, and is nothing to press.
  outline: 0,
  // At the end of the rows the wheel goes on to what is below the panel.
  "& .menuScrollList": { overscrollBehavior: "auto" },
});

const Actions = styled.div({ display: "grid", flex: "none", gap: 10, width: 300, marginTop: 16 });

/** Arranges everybody's menu. No change counts before all of them are saved. */
export default function MenuEditor() {
  const dispatch = useAppDispatch();
  useSetUp(startMenuEditor);
  const hasEdits = useAppSelector(({ menuEditor }) => Object.keys(menuEditor.menuUpdatesToSave).length > 0);
  const refreshTree = useAppSelector(({ menuEditor }) => menuEditor.refreshTree);
  const isFiltered = useAppSelector(({ menu }) => menu.editorFilterView);
  const { text, type, clear } = useJumpTo(onFilter);
  const panel = useRef<HTMLDivElement>(null);

  // The tree follows the store by itself: by now it is drawn anew.
  useEffect(() => {
    if (!refreshTree) return;
    dispatch(setRefreshFalse());
    // The row that had the keyboard may be elsewhere now, or gone.
    if (document.activeElement === document.body) panel.current?.focus({ preventScroll: true });
  }, [refreshTree, dispatch]);

  // The next visit starts with an empty field, and the whole menu.
  const endFilter = useEffectEvent(() => isFiltered && dispatch(onFilter("")));
  useEffect(() => () => void endFilter(), []);

  const confirm = () =>
    dispatch(openGenericModal({ title: "Are You Sure?", showButton: false, body: <SaveConfirmModal /> }));

  const cancel = () => {
    ZELTO.appRouter.navigate("/", { trigger: true });
    dispatch(onCleanup());
  };

  return (
    <Screen>
      <HeaderBar icon={<Icon name="bars-staggered" />} title={t("menu_editor")} styles={{ minWidth: 0 }} />
      <Content>
        <Instruction>Click on an item in the menu to edit or move within the menu</Instruction>
        <Panel ref={panel} className="menuEditorPanel" tabIndex={-1}>
          <EditorHeader text={text} onType={type} onClear={clear} />
          <EditorTreeRenderer />
        </Panel>
        <Actions>
          {hasEdits && (
            <Button type="button" styles={{ margin: 0 }} onClick={confirm}>
              {t("save_changes")}
            </Button>
          )}
          <Button type="cancel" styles={{ margin: 0 }} onClick={cancel}>
            {t("cancel")}
          </Button>
        </Actions>
      </Content>
    </Screen>
  );
}
