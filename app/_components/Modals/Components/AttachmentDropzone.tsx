import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import { type DragEvent, useEffect, useEffectEvent, useRef, useState } from "react";
import "app/_css/client-main/modals.css";

export interface AttachmentDropzoneState {
  draggingOver: boolean;
  hasFile: boolean;
  /** An empty record before the first choice. */
  files: FileList | Record<string, never>;
  /** A single file's content as a data address, once it has been read. */
  preview: string;
  /** The first part of a single file's media type; "multi" for several. */
  type: string;
  count: number;
  /** When the first file was last changed. */
  tempId: number;
}

type Choice = Omit<AttachmentDropzoneState, "draggingOver">;

const noChoice: Choice = { hasFile: false, files: {}, preview: "", type: "", count: 0, tempId: 0 };

interface Props {
  /** Gets the whole state when the zone is first drawn, after each choice, and with the preview of a single file. */
  notifyOfFile: (state: AttachmentDropzoneState) => void;
}

/** A field for files, dropped or picked. Uploads nothing. Only one may be on the page: its input has a fixed id. */
export default function AttachmentDropzone({ notifyOfFile }: Props) {
  const [draggingOver, setDraggingOver] = useState(false);
  const [choice, setChoice] = useState(noChoice);
  const reader = useRef<FileReader>(undefined);
  const controls = useRef<HTMLDivElement>(null);
  const isKeyboardHere = useRef(false);

  const report = useEffectEvent((chosen: Choice) => notifyOfFile({ draggingOver: false, ...chosen }));
  useEffect(() => report(choice), [choice]);
  useEffect(() => () => reader.current?.abort(), []);
  // One control replaces the other: the keyboard moves to the new one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: `hasFile` says which of the controls is there
  useEffect(() => {
    if (isKeyboardHere.current) controls.current?.querySelector<HTMLElement>("input, button")?.focus();
    isKeyboardHere.current = false;
  }, [choice.hasFile]);

  function choose(files: FileList | null): void {
    const [first] = files ?? [];
    if (!files || !first) return;
    // The latest choice counts, also when an earlier file takes longer to read.
    reader.current?.abort();
    const type = files.length > 1 ? "multi" : (first.type.split("/")[0] ?? "");
    const chosen = { hasFile: true, files, count: files.length, tempId: first.lastModified, type, preview: "" };
    // The file can be sent before its preview is there: a large one takes long to read.
    setChoice(chosen);
    if (files.length > 1) return;
    const reading = new FileReader();
    reading.onload = () => setChoice({ ...chosen, preview: String(reading.result) });
    reading.readAsDataURL(first);
    reader.current = reading;
  }

  const drag = (isOver: boolean) => (event: DragEvent) => {
    event.preventDefault();
    setDraggingOver(isOver);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard's way is the file input below
    <div
      onDragOver={drag(true)}
      onDragLeave={drag(false)}
      onDrop={(event) => {
        drag(false)(event);
        choose(event.dataTransfer.files);
      }}
    >
      <div className="attachmentPreview">
        <div className={`attachmentPreviewInner dropzone ${draggingOver ? "hover" : ""}`.trim()}>
          <Preview {...choice} />
        </div>
      </div>
      <div ref={controls}>
        {choice.hasFile ? (
          <button
            type="button"
            className="attachmentRemove"
            onClick={() => {
              reader.current?.abort();
              isKeyboardHere.current = true;
              setChoice(noChoice);
            }}
          >
            {t("remove")}
          </button>
        ) : (
          <>
            <input
              type="file"
              multiple
              name="atom"
              id="atom"
              className="attachmentInputFile"
              onChange={(event) => {
                isKeyboardHere.current = true;
                choose(event.target.files);
              }}
            />
            <label htmlFor="atom">{t("add_attachment")}</label>
          </>
        )}
      </div>
    </div>
  );
}

function Preview({ hasFile, type, preview, count }: Choice) {
  if (!hasFile) return t("drag_files");
  const inWords = t("smart_count_files", { smart_count: count });
  if (type === "image" && preview) return <img src={preview} alt={inWords} />;
  return (
    <>
      <Icon name={count > 1 ? "copy" : "file"} family="regular" className="fa-5x" />
      <span>{inWords}</span>
    </>
  );
}
