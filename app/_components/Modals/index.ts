export { ModalType } from "./ModalContext";
export { useModal } from "./useModal";
