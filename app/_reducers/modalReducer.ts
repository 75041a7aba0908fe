import { CLOSE_MODAL, type ModalAction, OPEN_MODAL } from "app/_actions/modalActions";

export interface ModalsState {
  modalType: string | null;
  modalProps?: Record<string, unknown>;
}

const initialState: ModalsState = { modalType: null, modalProps: {} };

/** One dialog at a time: opening replaces whatever was open. */
export function modalReducer(state = initialState, action: ModalAction): ModalsState {
  switch (action.type) {
    case OPEN_MODAL:
      return { modalType: action.modalType, modalProps: action.modalProps };
    case CLOSE_MODAL:
      return initialState;
    default:
      return state;
  }
}
