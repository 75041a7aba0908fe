/*
 * Offers yes and no, and runs the given action on yes. `useSending` supplies the busy flag for the
 * loader and the failure for the banner, while no closes the dialog without touching the action.
 */
import ErrorBanner from "app/_components/elements/Error";
import NewLoader from "app/_components/elements/NewLoader";
import { NewButton } from "app/_components/FormElements";
import { useSending } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";

const Column = styled.div({
  position: "relative",
  display: "flex",
  flexDirection: "column",
  alignItems: "center",
  gap: "var(--space-4)",
});

const Answers = styled.div({
  display: "flex",
  justifyContent: "space-evenly",
  gap: "var(--space-4)",
  width: "100%",
  "> *": { maxWidth: "8rem" },
});

interface Props {
  /** Closes the dialog when it has worked. Fails by throwing, or by an answer with an `error`. */
  confirmAction: (close: () => void) => Promise<unknown>;
  /**
   * Also handed to the action, which has to call it: nothing here closes the dialog after yes.
   */
  closeModal: () => void;
}

/** Yes or no: the question is the dialog's title. */
export default function ConfirmActionModalBody({ confirmAction, closeModal }: Props) {
  const { send, isSending, failure } = useSending(async () => {
    // `Object()` turns undefined or null into an empty object, so an action that answers nothing
    // counts as a success.
    const answer: { error?: unknown } = Object(await confirmAction(closeModal));
    // Throwing sends an answer such as `{ error: true }` down the same path as a rejected promise.
    if (answer.error) throw new Error("Error ocurred");
  });
  return (
    <Column>
      {isSending && <NewLoader size={40} />}
      {failure && <ErrorBanner>{failure}</ErrorBanner>}
      <Answers>
        <NewButton onClick={() => send()}>{t("yes")}</NewButton>
        <NewButton secondary onClick={closeModal}>
          {t("no")}
        </NewButton>
      </Answers>
    </Column>
  );
}
