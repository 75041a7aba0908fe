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
   * Saves what the form holds. The dialog stays where it is refused: a rejection stands above the button, and `false` says
   * that a toast tells already.
   */
  onSubmit: (form: FormData) => Promise<unknown>;
  submitLabel?: string;
  /** The button is red. */
  isDeleting?: boolean;
  /** What closes the dialog: for one that is none of the store's. */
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
    // Whoever closed the dialog meanwhile may be in another one.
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
