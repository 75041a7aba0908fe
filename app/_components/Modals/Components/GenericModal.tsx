import type { ModalWrapperProps } from "app/_actions/modalActions";
import ModalWrapper from "../ModalWrapper";

/** A form, a page or a frame of another page; the opener gives it its size. */
export default function GenericModal({ body, style, ...frame }: ModalWrapperProps) {
  return (
    <ModalWrapper {...frame}>
      <div style={{ ...style, transform: "translate3d(0,0,0)" }}>{body}</div>
    </ModalWrapper>
  );
}
