/**
 * Remembers which dialog is open and with which props; a `modalType` of null means none.
 */
export const OPEN_MODAL = "OPEN_MODAL";
export const CLOSE_MODAL = "CLOSE_MODAL";

export type ModalAction =
  { type: typeof OPEN_MODAL; modalType: string; modalProps?: object } | { type: typeof CLOSE_MODAL };

export interface ModalsState {
  modalType: string | null;
  modalProps?: object;
}

const initialState: ModalsState = { modalType: null, modalProps: {} };

/** One dialog at a time: opening replaces whatever was open. */
export function modalReducer(state = initialState, action: ModalAction): ModalsState {
  switch (action.type) {
    case OPEN_MODAL:
      // The old state is not spread in, so a dialog opened without props cannot inherit those of
      // the one before.
      return { modalType: action.modalType, modalProps: action.modalProps };
    case CLOSE_MODAL:
      return initialState;
    default:
      return state;
  }
}
