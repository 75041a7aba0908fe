import { lazyScreen } from "app/_components/lazyScreen";
import { useAppSelector } from "app/_reducers/store";
import { type ComponentType, useEffect } from "react";

const ConfirmModal = lazyScreen(() => import("./Components/ConfirmModal"));
const GenericModal = lazyScreen(() => import("./Components/GenericModal"));
const AttachmentModal = lazyScreen(() => import("./Components/AttachmentModal"));
const MembersListModal = lazyScreen(() => import("./Components/MembersListModal"));
const DownloadNative = lazyScreen(() => import("./Components/DownloadNative"));

/** From modal type to dialog, each fetched when it is first needed; a type without a component draws nothing. */
export const MODAL_COMPONENTS: Record<string, ComponentType<never>> = {
  CONFIRM: ConfirmModal,
  GENERIC: GenericModal,
  ATTACH: AttachmentModal,
  MEMBERS: MembersListModal,
  DOWNLOAD_NATIVE: DownloadNative,
};

/** Draws the one dialog that the store names. */
export default function ModalConductor() {
  const { modalType, modalProps } = useAppSelector((state) => state.modals);
  const isSignedIn = useAppSelector((state) => state.userSettings.user_id !== undefined);
  useEffect(() => {
    if (!isSignedIn) return;
    // A page stays open for days: its dialogs must not depend on a network, or on files that a new release took away.
    const afterStart = setTimeout(() => {
      Promise.all([ConfirmModal.fetchAhead(), GenericModal.fetchAhead()]).catch(() => {});
    }, 5000);
    return () => clearTimeout(afterStart);
  }, [isSignedIn]);
  const Dialog = MODAL_COMPONENTS[modalType ?? ""] as ComponentType<object> | undefined;
  return Dialog ? <Dialog {...modalProps} /> : null;
}
