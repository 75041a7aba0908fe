/*
 * Lists the field types of FieldTypeTemplate as buttons, in the template's order, and hands the
 * whole clicked row to the parent.
 */
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";
import { type FieldTypeRow, FieldTypeTemplate } from "../Utils/tables/FieldTypeTemplate";

/**
 * Spread over the default name "square", so a type without an entry here still gets an icon.
 * Entries without a family leave it to Icon.
 */
const icons: Record<string, ComponentProps<typeof Icon>> = {
  input: { name: "font" },
  textarea: { name: "align-left" },
  dropdown: { name: "square-caret-down", family: "regular" },
  atoms: { name: "paperclip" },
  video_private: { name: "film" },
  files: { name: "file", family: "regular" },
  images: { name: "image", family: "regular" },
  date: { name: "calendar", family: "regular" },
  mention: { name: "at" },
  price: { name: "dollar-sign" },
  checkbox: { name: "square-check", family: "regular" },
  label: { name: "tag" },
};

/**
 * Keeps its size in a flex parent that scrolls, instead of being squeezed. The fixed icon width
 * lines up the labels.
 */
const Row = styled.button({
  ...pressLook,
  flex: "none",
  display: "flex",
  alignItems: "center",
  gap: "var(--space-3)",
  minHeight: 42,
  padding: "0 var(--space-4)",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  "> :first-of-type": { width: 20, color: "var(--text-soft)", textAlign: "center" },
});

/** The kinds of fields that can be added. */
export default function FieldListView({ add }: { add: (row: FieldTypeRow) => void }) {
  // Returns the buttons without an element around them, so the parent's own layout and gap apply
  // to them directly.
  return FieldTypeTemplate.map((row) => (
    <Row key={row.type} type="button" onClick={() => add(row)}>
      <Icon name="square" {...icons[row.type]} />
      {row.label}
    </Row>
  ));
}
