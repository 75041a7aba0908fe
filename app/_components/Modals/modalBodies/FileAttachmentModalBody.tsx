/*
 * Collects files for a room and starts one upload toast for each. The list `files` decides what is
 * drawn: the drop area and the chooser while it is empty, a preview or rows with the upload button
 * once it is filled. A new choice replaces the list, and emptying it leads back to choosing. The
 * dialog closes as soon as the toasts are queued and does not wait for them.
 */
import Icon from "app/_components/elements/Icon";
import InlineFile from "app/_components/File/InlineFile";
import { NewButton } from "app/_components/FormElements";
import FileUploadToast, { type UniqueFile } from "app/_components/ToastNotifications/FileUploadToast";
import { randomId } from "app/_helpers/randomId";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useSnackbar } from "notistack";
import { type DragEvent, useEffect, useRef, useState } from "react";

const Column = styled.div({ display: "grid", gridTemplateColumns: "minmax(0, 1fr)", gap: "var(--space-3)" });

const DropArea = styled.div({
  display: "grid",
  placeItems: "center",
  height: 160,
  border: "2px dashed var(--line)",
  borderRadius: "var(--radius)",
  color: "var(--text-soft)",
  fontSize: 16,
});

const Preview = styled.div({
  position: "relative",
  justifySelf: "center",
  "& img": { display: "block", maxWidth: "100%", maxHeight: "20rem", borderRadius: "var(--radius)" },
});

const Back = styled.button({
  position: "absolute",
  top: -12,
  right: -12,
  width: 32,
  height: 32,
  padding: 0,
  border: "1px solid var(--line)",
  borderRadius: "50%",
  background: "var(--paper)",
  color: "var(--text)",
  cursor: "pointer",
});

/**
 * The id tells two files of the same name apart. It becomes the key of the row and of the toast,
 * so it is made once per choice and not at each render.
 */
export const getUniqueFiles = (files: File[]): UniqueFile[] => files.map((file) => ({ file, uuid: randomId() }));

const previewed = ["image/jpeg", "image/png"];

/** The address of the picture, where a single one was chosen. */
function usePreview(files: UniqueFile[]): string {
  const [url, setUrl] = useState("");
  useEffect(() => {
    const [first] = files;
    // Two pictures, or a single PDF, get no address, and the dialog then shows them as rows.
    if (files.length !== 1 || !first || !previewed.includes(first.file.type)) return;
    // An object URL holds on to the file until it is revoked, hence the cleanup when the list
    // changes or the dialog goes.
    const address = URL.createObjectURL(first.file);
    setUrl(address);
    return () => {
      URL.revokeObjectURL(address);
      // Otherwise a list without a preview would still be drawn with the revoked address of the
      // picture before it.
      setUrl("");
    };
  }, [files]);
  return url;
}

interface Props {
  closeModal: () => void;
  roomId: number;
  /** The files that are chosen when the dialog opens. */
  files?: File[];
}

/** Files for the room: choose them, look at them, send them. */
export default function FileAttachmentModalBody({ closeModal, roomId, files: given = [] }: Props) {
  // `given` is read at mounting only; a later change of the prop leaves the list alone.
  const [files, setFiles] = useState(() => getUniqueFiles(given));
  const [isOver, setIsOver] = useState(false);
  const previewUrl = usePreview(files);
  const chooser = useRef<HTMLInputElement>(null);
  const uploadButton = useRef<HTMLButtonElement>(null);
  const { enqueueSnackbar } = useSnackbar();
  const hasFiles = files.length > 0;

  // The button gets the keyboard, so that Enter uploads. It has to wait, because the dialog itself takes it first.
  useEffect(() => {
    // The effect depends on the boolean, so the focus moves when the list becomes filled and not
    // at every change of it.
    if (!hasFiles) return;
    const timer = setTimeout(() => uploadButton.current?.focus(), 10);
    return () => clearTimeout(timer);
  }, [hasFiles]);

  // Spreading turns the browser's FileList, which has no `map`, into an array.
  const take = (chosen: Iterable<File>) => setFiles(getUniqueFiles([...chosen]));
  const upload = () => {
    // Three files give three toasts, each under its file's id. `persist` keeps the snackbar from
    // closing them on a timer.
    for (const uniqueFile of files) {
      enqueueSnackbar("", {
        key: uniqueFile.uuid,
        persist: true,
        anchorOrigin: { vertical: "top", horizontal: "center" },
        content: <FileUploadToast roomId={roomId} uniqueFile={uniqueFile} />,
      });
    }
    closeModal();
  };

  if (hasFiles) {
    return (
      <Column>
        {previewUrl ? (
          <Preview>
            <img src={previewUrl} alt={t("preview")} />
            <Back type="button" aria-label={t("choose_another_file")} onClick={() => setFiles([])}>
              <Icon name="xmark" />
            </Back>
          </Preview>
        ) : (
          files.map(({ file, uuid }) => <InlineFile key={uuid} file={file} uploading={false} />)
        )}
        <NewButton ref={uploadButton} onClick={upload}>
          Upload
        </NewButton>
      </Column>
    );
  }
  // Serves both dragenter and dragover, since browsers allow a drop only where these are
  // cancelled.
  const drag = (event: DragEvent) => {
    event.preventDefault();
    setIsOver(true);
  };
  const drop = (event: DragEvent) => {
    // Without this the browser may open the dropped file in place of the page.
    event.preventDefault();
    // A drop is not followed by a dragleave. Dropped text brings no files, so the area stays and
    // would keep its highlight.
    setIsOver(false);
    take(event.dataTransfer.files);
  };
  return (
    <Column>
      <DropArea
        style={{ background: isOver ? "#eeeeee" : "white" }}
        onDragEnter={drag}
        onDragOver={drag}
        onDragLeave={() => setIsOver(false)}
        onDrop={drop}
      >
        Drag Files Here
      </DropArea>
      <input ref={chooser} type="file" multiple hidden onChange={({ target }) => take(target.files ?? [])} />
      <NewButton secondary onClick={() => chooser.current?.click()}>
        Add Attachment
      </NewButton>
    </Column>
  );
}
