import type { DialogProps } from "app/types/modals";
import ModalWrapper from "../ModalWrapper";

/** A notice or a question. */
export default function ConfirmModal({ body, ...frame }: DialogProps) {
  return (
    <ModalWrapper {...frame}>
      <div className="confirmModalBody">{typeof body === "string" ? <p>{body}</p> : body}</div>
    </ModalWrapper>
  );
}
