import { hideModal, openModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";
import { type Thunk, useAppDispatch } from "app/_reducers/store";
import { useRef } from "react";
import { closesByEnter } from "./closesByEnter";
import "app/_css/training/filters.css";

/** Opens the dialog that asks where a report is to be mailed. It shows the address that was typed last. */
export function useReportDialog(firstEmail: string, send: (email: string) => Thunk<unknown>): () => void {
  const dispatch = useAppDispatch();
  const email = useRef(firstEmail);
  return () => {
    const confirm = () => dispatch(send(email.current));
    const body = (
      <input
        // biome-ignore lint/a11y/noAutofocus: the dialog is about this field
        autoFocus
        type="email"
        className="training-email-download-input"
        autoComplete="email"
        aria-label={t("email_csv")}
        defaultValue={email.current}
        onChange={({ target }) => {
          email.current = target.value;
        }}
        onKeyDown={(event) => {
          if (!closesByEnter(event)) return;
          dispatch(hideModal());
          confirm();
        }}
      />
    );
    dispatch(openModal("CONFIRM", { title: t("email_csv"), buttonText: t("confirm"), buttonFunc: confirm, body }));
  };
}
