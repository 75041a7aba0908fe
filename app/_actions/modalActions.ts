import type { Thunk } from "app/_reducers/store";

export const OPEN_MODAL = "OPEN_MODAL";
export const CLOSE_MODAL = "CLOSE_MODAL";

export type ModalAction =
  { type: typeof OPEN_MODAL; modalType: string; modalProps?: Record<string, unknown> } | { type: typeof CLOSE_MODAL };

export const openModal =
  (modalType: string, modalProps?: Record<string, unknown>): Thunk =>
  (dispatch) => {
    dispatch(modalProps ? { type: OPEN_MODAL, modalType, modalProps } : { type: OPEN_MODAL, modalType });
  };

export const hideModal = (): Thunk => (dispatch) => {
  dispatch({ type: CLOSE_MODAL });
};
