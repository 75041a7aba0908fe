/*
 * Gives a component the nearest provider's modal context, or its default value.
 */
import { useContext } from "react";
import { ModalContext } from "./ModalContext";

export const useModal = () => useContext(ModalContext);
