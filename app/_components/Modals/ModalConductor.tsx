import { useAppSelector } from "app/_reducers/store";
import type { ComponentType } from "react";

/** From modal type to dialog; a type without a component draws nothing. */
export const MODAL_COMPONENTS: Record<string, ComponentType<Record<string, unknown>>> = {};

/** Draws the one dialog that the store names. */
export default function ModalConductor() {
  const { modalType, modalProps } = useAppSelector((state) => state.modals);
  const Dialog = modalType ? MODAL_COMPONENTS[modalType] : undefined;
  return Dialog ? <Dialog {...modalProps} /> : null;
}
