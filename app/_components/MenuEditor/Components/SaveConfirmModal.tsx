/*
 * Asks for a last confirmation before the edited menu is saved for everybody. The save is
 * dispatched through `useSending`, whose `isSending` drives the loader on the button.
 */
import { saveMenuChanges } from "app/_actions/menuEditorActions";
import Button from "app/_components/FormElements/Button";
import { useSending } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";

export default function SaveConfirmModal() {
  const dispatch = useAppDispatch();
  const { send, isSending } = useSending(() => dispatch(saveMenuChanges()));
  return (
    <>
      <p style={{ margin: "0 0 10px" }}>This will update the global menu</p>
      <Button type="button" onClick={() => send()} showLoader={isSending}>
        {t("confirm")}
      </Button>
    </>
  );
}
