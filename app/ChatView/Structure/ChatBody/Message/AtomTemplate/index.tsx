/*
 * Chooses the template for an attachment by its type.
 */
import type { ChatAtom } from "app/types/chat";
import type { ComponentType } from "react";
import { AtomFileTemplate } from "./AtomFileTemplate";
import { AtomImageTemplate } from "./AtomImageTemplate";

/**
 * A video gets the same download box as a file. Partial makes a lookup possibly undefined, hence
 * the check before drawing.
 */
const atomTemplateMap: Partial<Record<ChatAtom["type"], ComponentType<{ atom: ChatAtom }>>> = {
  image: AtomImageTemplate,
  file: AtomFileTemplate,
  video: AtomFileTemplate,
};

/** An attachment. Types that the chat does not know draw nothing. */
export function AtomTemplate({ atom }: { atom: ChatAtom }) {
  const Template = atomTemplateMap[atom.type];
  return Template ? <Template atom={atom} /> : null;
}
