/*
 * Puts a body into the modal frame and passes the other props on; a plain string becomes a
 * paragraph.
 */
import type { ModalWrapperProps } from "app/_actions/modalActions";
import ModalWrapper from "../ModalWrapper";

/** A notice or a question. */
export default function ConfirmModal({ body, ...frame }: ModalWrapperProps) {
  return (
    <ModalWrapper {...frame}>
      <div className="confirmModalBody">{typeof body === "string" ? <p>{body}</p> : body}</div>
    </ModalWrapper>
  );
}
