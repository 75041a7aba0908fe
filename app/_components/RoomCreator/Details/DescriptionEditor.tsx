/*
 * Turns a textarea into a rich text editor and reports its HTML through onChange. The editor lives
 * outside React's rendering: it is made after mounting, made anew if the label changes, and
 * removed at the end.
 */
import { richTextEditor } from "app/adapters/richTextEditor";
import { useEffect, useRef } from "react";

const tools = [
  ...["bold", "italic", "underline", "fontsize", "|", "ol", "ul", "|", "colour", "link", "|"],
  ...["undo", "redo", "|", "source"],
];

interface Props {
  label: string;
  /** The text at the start. Later changes are not read. */
  value: string;
  onChange: (html: string) => void;
}

export default function DescriptionEditor({ label, value, onChange }: Props) {
  const area = useRef<HTMLTextAreaElement>(null);
  // Holds the newest handler. Without it the editor would go on calling the onChange of the render
  // in which it was made, with the old state that it closed over.
  const changed = useRef(onChange);
  useEffect(() => {
    changed.current = onChange;
  });
  useEffect(() => {
    if (!area.current) return;
    const made = richTextEditor(area.current, {
      label,
      placeholder: "Enter the Room Description",
      tools,
      fewTools: tools,
      minHeight: 150,
      onChange: (html) => changed.current(html),
      more: async () => {
        const { textControls } = await import("app/adapters/richTextEditor/textControls");
        return { kit: { controls: textControls } };
      },
    });
    /** The source view reports its text only when it closes, so this reads it whenever the keyboard leaves. */
    const takeSource = () => {
      // Only undefined is skipped. An empty source is passed on, so that clearing it clears the
      // description.
      const source = made.source();
      if (source !== undefined) changed.current(source);
    };
    // Unlike blur, focusout bubbles, so one listener on the wrapper hears every field inside it.
    // The constant is needed because the ref may already be null at cleanup.
    const box = area.current.parentElement;
    box?.addEventListener("focusout", takeSource);
    return () => {
      box?.removeEventListener("focusout", takeSource);
      made.remove();
    };
  }, [label]);
  return (
    <div>
      <textarea
        ref={area}
        className="needsclick"
        aria-label={label}
        defaultValue={value}
        style={{ width: "100%", minHeight: 150 }}
      />
    </div>
  );
}
