import { ModalType, useModal } from "app/_components/Modals";
import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { type RichTextEditor, richTextEditor } from "app/adapters/richTextEditor";
import { useRoomContext } from "app/ChatView/RoomContext";
import { useCachedLazySearch } from "app/graphql/hooks/search";
import { type KeyboardEvent, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import ExpandIcon from "./ExpandIcon";
import { Frame } from "./Frame";
import type { Composer } from "./settings";

/** Reads and writes the text as markup, whether the editor is there yet or not. */
export interface EditorHandle {
  html: () => string;
  /** Does not report the text as a change. */
  setHtml: (markup: string) => void;
  focus: () => void;
}

interface Props {
  isMobile: boolean;
  onKeyPress: () => void;
  onChange: (markup: string) => void;
  /** Enter without Shift, on a real keyboard. */
  onEnterPress: () => void;
  ref: Ref<EditorHandle>;
}

const lineOf = (line: string) => String(html`<p>${line || "\u00A0"}</p>`);
const markupOf = (text: string) => (text ? text.split("\n").map(lineOf).join("") : "");

function textOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, "text/html");
  for (const end of body.querySelectorAll("br")) end.replaceWith("\n");
  return [...body.childNodes].map((block) => block.textContent?.trim()).join("\n");
}

/** The text of a message. Until the editor's code is there, a plain text area takes what is typed. */
export default function CustomEditor({ isMobile, onKeyPress, onChange, onEnterPress, ref }: Props) {
  const roomId = useRoomContext()?.roomId ?? 0;
  const area = useRef<HTMLTextAreaElement>(null);
  const editor = useRef<RichTextEditor>(null);
  const suggestions = useRef<Parameters<Composer["onMade"]>[0]>(null);
  const [isExpanded, setIsExpanded] = useState(false);
  /** A text that was given back before the editor was there. */
  const early = useRef("");
  const { openModal } = useModal();
  const { cachedSearch } = useCachedLazySearch({ type: "user", roomId });

  const currentHtml = () => {
    const text = editor.current?.html() ?? "";
    if (suggestions.current) return text;
    return text === textOf(early.current) ? early.current : markupOf(text);
  };
  useImperativeHandle(ref, () => ({
    html: currentHtml,
    setHtml(markup) {
      // The word that the suggestions were for is gone. This also ends a search for it that is still under way.
      suggestions.current?.close();
      early.current = markup;
      editor.current?.setHtml(suggestions.current ? markup : textOf(markup));
    },
    focus: () => editor.current?.focus(),
  }));

  const change = useEffectEvent(() => {
    onChange(currentHtml());
    suggestions.current?.check();
  });
  const composer: Composer = {
    isMobile,
    // Markup drops a space at the end of a line, where the next word is to come.
    begun: () => currentHtml().replaceAll(" </p>", "\u00A0</p>"),
    searchMembers: useEffectEvent((text: string) => cachedSearch(text)),
    onKeyPress: useEffectEvent(() => onKeyPress()),
    onEnterPress: useEffectEvent(() => onEnterPress()),
    onFiles: useEffectEvent((files: File[]) =>
      openModal(ModalType.attachFile, { title: t("add_attachment") }, { roomId, files }),
    ),
    onMade: (made) => {
      suggestions.current = made;
    },
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: one editor for as long as the room shows
  useEffect(() => {
    if (!area.current) return;
    if (!isMobile) area.current.focus({ preventScroll: true });
    editor.current = richTextEditor(area.current, {
      label: "Message",
      isText: true,
      placeholder: "type your message...",
      onChange: () => change(),
      more: async () => (await import("./settings")).getConfig(composer),
    });
    return () => {
      suggestions.current?.close();
      suggestions.current = null;
      editor.current?.remove();
    };
  }, []);

  // Somebody may have typed "@" before the room's members were loaded.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the search changes when the members are there
  useEffect(() => suggestions.current?.check(), [cachedSearch]);

  const hearPlainKey = (event: KeyboardEvent) => {
    if (event.target !== area.current || event.nativeEvent.isComposing) return;
    onKeyPress();
    if (isMobile || event.key !== "Enter" || event.shiftKey) return;
    event.preventDefault();
    onEnterPress();
  };
  return (
    <Frame isMobile={isMobile} isExpanded={isExpanded}>
      {/* The editor puts its box beside the text area: nothing else may be drawn here. */}
      <div>
        <textarea
          ref={area}
          aria-label="Message"
          placeholder="type your message..."
          rows={1}
          defaultValue=""
          onKeyDown={hearPlainKey}
        />
      </div>
      <ExpandIcon isExpanded={isExpanded} onClick={() => setIsExpanded(!isExpanded)} />
    </Frame>
  );
}
