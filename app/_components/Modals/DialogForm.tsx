import { hideModal } from "app/_actions/modalActions";
import ErrorBanner from "app/_components/elements/Error";
import Button from "app/_components/FormElements/Button";
import { useSending } from "app/_helpers/hooks";
import { useAppDispatch } from "app/_reducers/store";
import type { FormEvent, ReactNode } from "react";

interface Props {
  /** Saves what the form holds. A rejection says why not; the dialog stays then. */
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
  const { send, isSending, failure } = useSending(onSubmit);
  const submit = async (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    const form = event.currentTarget;
    const isSaved = await send(new FormData(form));
    // Whoever closed the dialog meanwhile may be in another one.
    if (!isSaved || !form.isConnected) return;
    if (close) close();
    else dispatch(hideModal());
  };
  return (
    <form onSubmit={submit} aria-busy={isSending}>
      {children}
      {failure && <ErrorBanner>{failure}</ErrorBanner>}
      <Button type={isDeleting ? "delete" : "submit"} showLoader={isSending}>
        {submitLabel ?? ZELTO.___.t("save")}
      </Button>
    </form>
  );
}
