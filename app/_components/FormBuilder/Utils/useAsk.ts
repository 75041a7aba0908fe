import { type ModalWrapperProps, openModal } from "app/_actions/modalActions";
import { useAppDispatch } from "app/_reducers/store";

/** Puts a question, or a small form, over the builder. */
export function useAsk(): (question: ModalWrapperProps) => void {
  const dispatch = useAppDispatch();
  return (question) =>
    dispatch(openModal("CONFIRM", { wrapperStyle: { maxWidth: 400 }, ...question } satisfies ModalWrapperProps));
}
