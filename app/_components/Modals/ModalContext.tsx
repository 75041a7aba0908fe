import { type ComponentType, createContext, type ReactNode, useMemo, useState } from "react";
import {
  ConfirmActionModalBody,
  EditRoomNameModalBody,
  FileAttachmentModalBody,
  RoomMembersModalBody,
} from "./modalBodies";
import Modal, { type ModalProps } from "./NewModal";

export const ModalType = {
  editRoomName: "editRoomName",
  roomMembers: "roomMembers",
  confirmAction: "confirmAction",
  attachFile: "attachFile",
} as const;
export type ModalType = keyof typeof ModalType;

export interface ModalOperations {
  /** Replaces whatever is open. `modalProps` are the frame's, `modalBodyProps` those of the type's body. */
  openModal: (modalType: ModalType, modalProps?: Partial<ModalProps>, modalBodyProps?: object) => void;
  closeModal: () => void;
}

/** Without a provider around it, nothing opens. */
export const ModalContext = createContext<ModalOperations>({ openModal: () => {}, closeModal: () => {} });

/** The body of each type; every body also gets the operations, of which `closeModal` closes its own dialog alone. */
const modalMap: Partial<Record<ModalType, ComponentType<never>>> = {
  editRoomName: EditRoomNameModalBody,
  roomMembers: RoomMembersModalBody,
  confirmAction: ConfirmActionModalBody,
  attachFile: FileAttachmentModalBody,
};

interface Dialog {
  isOpen: boolean;
  /** Counts the dialogs, so that one that opens while another fades away gets a body of its own. */
  opening: number;
  modalType: ModalType | null;
  modalProps: Partial<ModalProps>;
  modalBodyProps: object;
}

/** Holds the one dialog of the component screen below it. */
export function ModalProvider({ children }: { children?: ReactNode }) {
  const [dialog, setDialog] = useState<Dialog>({
    isOpen: false,
    opening: 0,
    modalType: null,
    modalProps: {},
    modalBodyProps: {},
  });
  const operations = useMemo<ModalOperations>(
    () => ({
      openModal: (modalType, modalProps = {}, modalBodyProps = {}) =>
        setDialog(({ opening }) => ({ isOpen: true, opening: opening + 1, modalType, modalProps, modalBodyProps })),
      // The content stays: it can be seen until the dialog is gone.
      closeModal: () => setDialog((shown) => ({ ...shown, isOpen: false })),
    }),
    [],
  );
  const { isOpen, opening, modalType, modalProps, modalBodyProps } = dialog;
  // A body may close after a late answer: by then another dialog may be open.
  const closeOwn = () => setDialog((shown) => (shown === dialog ? { ...shown, isOpen: false } : shown));
  const Body = modalType && (modalMap[modalType] as ComponentType<ModalOperations> | undefined);
  return (
    <ModalContext value={operations}>
      <Modal open={isOpen} handleClose={operations.closeModal} {...modalProps}>
        {Body && <Body key={opening} {...modalBodyProps} {...operations} closeModal={closeOwn} />}
      </Modal>
      {children}
    </ModalContext>
  );
}
