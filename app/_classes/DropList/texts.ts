type Field = HTMLInputElement | HTMLTextAreaElement;

const fieldOf = (text: Element) => text.previousElementSibling as Field;

/** Shows a field's value as plain text, or its placeholder if it is empty. */
function fill(text: Element): void {
  const { value, placeholder } = fieldOf(text);
  text.textContent = value.trim() ? value : placeholder;
  text.classList.toggle("dropListTextPlaceholder", !value.trim());
}

/** Puts a text in front of each field. An item can be dragged by it. */
export function layTexts($element: JQuery): void {
  for (const field of $element.find<Field>("textarea, input[type=text]")) {
    const text = document.createElement("div");
    text.className = `dropListDiv ${field.localName} dropListEditTap`;
    text.tabIndex = 0;
    text.role = "textbox";
    text.ariaLabel = field.ariaLabel || field.placeholder;
    field.hidden = true;
    field.after(text);
    fill(text);
  }
}

/**
 * Shows a field in place of its text, with the caret where the text was tapped. The keyboard reaches it like any other
 * field.
 */
export function showText({ type, currentTarget: text }: JQuery.TriggeredEvent): void {
  if (type === "focusin" && !text.matches(":focus-visible")) return;
  const { anchorNode, anchorOffset = 0 } = getSelection() ?? {};
  const field = fieldOf(text);
  const caret = text.contains(anchorNode) ? Math.min(anchorOffset, field.value.length) : field.value.length;
  text.hidden = true;
  field.hidden = false;
  field.focus();
  field.setSelectionRange(caret, caret);
}

export function hideText({ currentTarget: field }: JQuery.TriggeredEvent): void {
  const text = field.nextElementSibling;
  if (!text?.matches(".dropListDiv")) return;
  field.hidden = true;
  text.hidden = false;
  fill(text);
}
