import Icon from "app/_components/elements/Icon";
import { ModalType, useModal } from "app/_components/Modals";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { type DragEvent, type ReactNode, useEffect, useRef, useState } from "react";

const Layer = styled.div({ position: "absolute", inset: 0, zIndex: 20, background: "rgb(255 255 255 / 50%)" });

/** The notice takes no events, so that a drag over it is still over the layer. */
const Notice = styled.div({
  position: "absolute",
  top: "30%",
  left: "50%",
  display: "grid",
  justifyItems: "center",
  gap: "var(--space-3)",
  padding: "var(--space-5) var(--space-6)",
  border: "2px dashed var(--theme-ink-a)",
  borderRadius: "var(--radius-large)",
  background: "var(--paper)",
  boxShadow: "var(--shadow-high)",
  fontSize: 16,
  whiteSpace: "nowrap",
  transform: "translateX(-50%)",
  pointerEvents: "none",
  "& > span": { color: "var(--theme-ink-a)", fontSize: 40 },
});

const holdsFiles = ({ dataTransfer }: DragEvent) => dataTransfer.types.includes("Files");

/** A box that takes files dropped anywhere on it for the room. Dragged text is left to the composer. */
export default function DropZone({
  roomId,
  className,
  children,
}: {
  roomId: number;
  className?: string;
  children: ReactNode;
}) {
  const [isDragging, setIsDragging] = useState(false);
  /** The element that the drag entered last. The browser reports this before it says that the former one was left. */
  const entered = useRef<EventTarget>(null);
  const { openModal } = useModal();

  // A drag can end without an event, such as over an element that is gone by then. The pointer's moves show the end:
  // there are none during a drag.
  useEffect(() => {
    if (!isDragging) return;
    const end = () => setIsDragging(false);
    document.addEventListener("pointermove", end);
    return () => document.removeEventListener("pointermove", end);
  }, [isDragging]);

  const accept = (event: DragEvent) => {
    if (!holdsFiles(event)) return;
    event.preventDefault();
    setIsDragging(true);
  };
  const enter = (event: DragEvent) => {
    entered.current = event.target;
    accept(event);
  };
  const leave = ({ target }: DragEvent) => {
    if (target === entered.current) setIsDragging(false);
  };
  const drop = (event: DragEvent) => {
    if (!holdsFiles(event)) return;
    event.preventDefault();
    setIsDragging(false);
    const files = [...event.dataTransfer.files];
    if (files.length > 0) openModal(ModalType.attachFile, { title: t("add_attachment") }, { roomId, files });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: files are also chosen in the composer
    <div className={className} onDragEnter={enter} onDragOver={accept} onDragLeave={leave} onDrop={drop}>
      {children}
      {isDragging && (
        <Layer>
          <Notice>
            <Icon name="cloud-arrow-up" />
            Drop files anywhere
          </Notice>
        </Layer>
      )}
    </div>
  );
}
