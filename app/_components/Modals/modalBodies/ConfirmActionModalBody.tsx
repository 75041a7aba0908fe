import ErrorBanner from "app/_components/elements/Error";
import NewLoader from "app/_components/elements/NewLoader";
import { NewButton } from "app/_components/FormElements";
import styled from "app/theme/styled";
import { useState } from "react";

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
  /** Closes the dialog itself when it has worked. Fails by throwing, or by an answer with an `error`. */
  confirmAction: () => Promise<unknown>;
  closeModal: () => void;
}

/** Yes or no: the question is the dialog's title. */
export default function ConfirmActionModalBody({ confirmAction, closeModal }: Props) {
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState("");

  async function confirm() {
    // A second tap must not leave or delete a second time.
    if (loading) return;
    setLoading(true);
    setError("");
    try {
      const answer: { error?: unknown } = Object(await confirmAction());
      if (answer.error) setError("Error ocurred");
    } catch (failure) {
      setError((failure as Error).message);
    }
    setLoading(false);
  }

  const { ___ } = ZELTO;
  return (
    <Column>
      {loading && <NewLoader size={40} />}
      {error && <ErrorBanner>{error}</ErrorBanner>}
      <Answers>
        <NewButton onClick={confirm}>{___.t("yes")}</NewButton>
        <NewButton secondary onClick={closeModal}>
          {___.t("no")}
        </NewButton>
      </Answers>
    </Column>
  );
}
