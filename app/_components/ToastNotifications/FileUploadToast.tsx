import InlineFile from "app/_components/File/InlineFile";
import { failureText } from "app/_helpers/ServiceError";
import { useSendChatAttachment } from "app/graphql/hooks/chat";
import styled from "app/theme/styled";
import { useSnackbar } from "notistack";
import { type Ref, useEffect, useEffectEvent, useRef } from "react";
import "./toasts.css";

/** A chosen file. If a file is chosen twice, each choice has its own `uuid`. */
export interface UniqueFile {
  file: File;
  uuid: string;
}

const Box = styled.div({
  width: 360,
  maxWidth: "min(100%, 100vw - 1rem)",
  marginInline: "auto",
  boxShadow: "var(--shadow)",
});

interface Props {
  /** The room that the file was chosen for, also when another one shows by now. */
  roomId: number;
  uniqueFile: UniqueFile;
  ref?: Ref<HTMLDivElement>;
}

/** Uploads its file once it is shown, and closes when the service has it. After a refusal it stays and says why. */
export default function FileUploadToast({ roomId, uniqueFile: { file, uuid }, ref }: Props) {
  const { closeSnackbar } = useSnackbar();
  const { loading, error, sendChatAttachment } = useSendChatAttachment({ roomId });
  const hasBegun = useRef(false);
  const upload = useEffectEvent(() => sendChatAttachment(file));
  useEffect(() => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    upload();
  }, []);

  const wasLoading = useRef(false);
  useEffect(() => {
    if (wasLoading.current && !loading && !error) closeSnackbar(uuid);
    wasLoading.current = loading;
  }, [loading, error, closeSnackbar, uuid]);
  const refusal = error ? { failure: failureText(error), onClose: () => closeSnackbar(uuid) } : {};
  return (
    <Box ref={ref} role="status" aria-busy={loading}>
      <InlineFile file={file} uploading={loading} {...refusal} />
    </Box>
  );
}
