/*
 * A controlled search field whose text lives with the caller. Typing and clearing are only
 * reported, and the new text comes back as a prop. The magnifier merely focuses the field, so it
 * is left out of the tab order and hidden from screen readers; the cross exists only while there
 * is text.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import { Input, InputIconContainer, inputContainerStyles } from "app/_components/Menu/Helpers/HeaderStyledComponents";
import { t } from "app/_helpers/translator";
import { type KeyboardEvent, type Ref, useRef } from "react";
import JumpToIcon from "./JumpToIcon";

interface Props {
  /**
   * The input shows exactly this, so a caller that ignores onType leaves the field unchanged.
   */
  text: string;
  onType: (text: string) => void;
  onClear: () => void;
  locked: boolean;
}

/** Finds the entries of a menu by their names. */
export default function JumpToField({ text, onType, onClear, locked }: Props) {
  const field = useRef<HTMLInputElement>(null);
  // The cross vanishes with the text, which would lose the keyboard focus, so the field takes it.
  // Escape needs no such step, as the focus is in the field already.
  const clear = () => {
    onClear();
    field.current?.focus();
  };
  /** Escape empties the field first, and closes a phone's menu then. */
  const clearByKey = (event: KeyboardEvent) => {
    // With "ab" in the field, the first Escape clears it and stops here; the second finds no text
    // and travels on to outer handlers.
    if (event.key !== "Escape" || !text) return;
    event.stopPropagation();
    onClear();
  };
  return (
    <Container noShadow styles={inputContainerStyles}>
      <InputIconContainer
        type="button"
        left
        locked={locked}
        tabIndex={-1}
        aria-hidden
        onClick={() => field.current?.focus()}
      >
        <JumpToIcon />
      </InputIconContainer>
      <Input
        ref={field as Ref<HTMLInputElement>}
        locked={locked}
        value={text}
        placeholder={t("jump_to")}
        aria-label={t("jump_to")}
        autoComplete="off"
        onChange={({ target }) => onType(target.value)}
        onKeyDown={clearByKey}
      />
      {text && (
        <InputIconContainer type="button" right title={t("clear")} onClick={clear}>
          <Icon name="xmark" />
        </InputIconContainer>
      )}
    </Container>
  );
}
