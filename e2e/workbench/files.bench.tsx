import AttachmentDropzone from "app/_components/Modals/Components/AttachmentDropzone";
import { useState } from "react";

/** The field for files, and what it has told its owner. */
export default function FilesBench() {
  const [told, setTold] = useState<string[]>([]);
  return (
    <div style={{ maxWidth: 480, padding: 16 }}>
      <AttachmentDropzone
        notifyOfFile={({ type, count, files, preview }) => {
          const names = Array.from(files as FileList, (file) => file.name);
          setTold((before) => [...before, [count, type, names, preview.slice(0, 14)].join(" ").trim()]);
        }}
      />
      <ol aria-label="told">
        {told.map((text, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added
          <li key={index}>{text}</li>
        ))}
      </ol>
    </div>
  );
}
