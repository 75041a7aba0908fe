import { hideModal } from "app/_actions/modalActions";
import ErrorBanner from "app/_components/elements/Error";
import Button from "app/_components/FormElements/Button";
import { useSending } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import type { FormEvent, ReactNode } from "react";
import { tellOpenName } from "../Pickers/shared/openName";

interface Props {
  /**
   * Saves the form's values. The dialog stays open if they are refused: a rejection is shown above the button, and
   * `false` says that a toast has told the reason.
   */
  onSubmit: (form: FormData) => Promise<unknown>;
  submitLabel?: string;
  /** The button is red. */
  isDeleting?: boolean;
  /** Closes the dialog, if it is not the store's. */
  close?: () => void;
  children?: ReactNode;
}

/**
 * The body of a dialog that saves. Open it without the frame's own button, which would close the dialog whatever the
 * service says: `openGenericModal({ title, showButton: false, body: <DialogForm onSubmit={…}>…</DialogForm> })`.
 */
export default function DialogForm({ onSubmit, submitLabel, isDeleting, close, children }: Props) {
  const dispatch = useAppDispatch();
  const { send, isSending, failure } = useSending(async (form: HTMLFormElement) => {
    const answer = await onSubmit(new FormData(form));
    // Members who have closed the dialog meanwhile may be in another one.
    if (answer === false || !form.isConnected) return;
    if (close) close();
    else dispatch(hideModal());
  });
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    if (!tellOpenName(event.currentTarget)) send(event.currentTarget);
  };
  return (
    <form onSubmit={submit} aria-busy={isSending}>
      {children}
      {failure && <ErrorBanner>{failure}</ErrorBanner>}
      <Button type={isDeleting ? "delete" : "submit"} showLoader={isSending}>
        {submitLabel ?? t("save")}
      </Button>
    </form>
  );
}
