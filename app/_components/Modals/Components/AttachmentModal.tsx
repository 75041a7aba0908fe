import { uploadFile } from "app/_actions/chatActions";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import { useState } from "react";
import ModalWrapper from "../ModalWrapper";
import AttachmentDropzone, { type AttachmentDropzoneState } from "./AttachmentDropzone";

/** Sends files to a room of the older chat. No screen opens it; plug-ins do, through the store. */
export default function AttachmentModal({ roomId }: { roomId: number }) {
  const dispatch = useAppDispatch();
  const [selection, setSelection] = useState<AttachmentDropzoneState>();
  const upload = () => {
    if (selection) dispatch(uploadFile(roomId, { ...selection, files: selection.files as FileList }));
  };
  return (
    <ModalWrapper
      title={t("add_attachment")}
      buttonText={t("upload")}
      showButton={selection?.hasFile ?? false}
      buttonFunc={upload}
    >
      <AttachmentDropzone notifyOfFile={setSelection} />
    </ModalWrapper>
  );
}
