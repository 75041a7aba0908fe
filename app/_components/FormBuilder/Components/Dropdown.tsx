/*
 * Edits the choices of a drop-down field in place. The stored text is parsed once into keyed
 * choices; from then on this component's state is the source, and typing, adding and removing all
 * pass through write, which updates the state and hands the parent the new text. One choice at a
 * time can be in editing, which swaps its button for an input. Locked choices are drawn as plain
 * text without controls.
 */
import Icon from "app/_components/elements/Icon";
import IconButton from "app/_components/FormElements/IconButton";
import { fieldLook, pressLook } from "app/_components/FormElements/looks";
import { DropdownValues } from "app/_helpers/DropdownValues";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useEffect, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { MockBox } from "./mocks";

const List = styled.ul({ margin: 0, padding: 0, listStyle: "none" });
const Row = styled.li({
  display: "flex",
  alignItems: "center",
  minHeight: "var(--control-height)",
  borderBottom: "1px solid var(--line)",
});
const Text = styled.button({
  flex: 1,
  minWidth: 0,
  minHeight: "var(--control-height)",
  padding: "0 var(--space-3)",
  border: 0,
  background: "none",
  textAlign: "left",
  overflowWrap: "anywhere",
  cursor: "text",
});
const Locked = styled.span({ padding: "0 var(--space-3)", overflowWrap: "anywhere" });
const Placeholder = styled.span({ color: "var(--text-soft)" });
const InputTag = styled.input({ ...fieldLook, flex: 1, minWidth: 0, padding: "0 9px" });
const Add = styled.button({
  ...pressLook,
  minHeight: "var(--control-height)",
  padding: "0 var(--space-3)",
  border: 0,
  background: "var(--paper)",
  color: "var(--theme-ink-a)",
  fontWeight: 600,
});

/**
 * The text cannot identify a choice, since it changes while typing and may repeat. The key stays
 * the same through edits, so React keeps the row and its input, and the focus is not lost between
 * keystrokes.
 */
interface Choice {
  key: number;
  text: string;
}

/**
 * The input for the choice in editing. Each keystroke goes straight to change, so close has
 * nothing to save, and Escape keeps the typed text just as Enter does.
 */
function ChoiceInput({ text, change, close }: { text: string; change: (text: string) => void; close: () => void }) {
  const input = useRef<HTMLInputElement>(null);
  // The empty dependency list moves the focus once, when the input appears, and not again on each
  // keystroke.
  useEffect(() => input.current?.focus(), []);
  return (
    <InputTag
      ref={input}
      value={text}
      aria-label={t("dropdown")}
      onChange={({ target }) => change(target.value)}
      onBlur={close}
      onKeyDown={(event) => {
        const { key, currentTarget } = event;
        if (key !== "Enter" && key !== "Escape") return;
        // The same key would press the button that gets the focus.
        event.preventDefault();
        // The row must be read before close runs: afterwards the input is out of the document and
        // has no parent, while the row itself stays.
        const row = currentTarget.parentElement;
        // A plain state update would be applied only after this handler, when the button to focus
        // does not exist yet. flushSync makes React draw it before the next line.
        flushSync(close);
        // The first button of the row is the choice's text. If the typed text is a locked word,
        // the closed row has no button and the focus call is skipped.
        row?.querySelector("button")?.focus();
      }}
    />
  );
}

interface Props {
  name: string;
  /** The choices at the start. Later changes are not read, because this component has the latest ones. */
  values?: string | number;
  /** Choices that stay as they are. */
  locked: string[];
  update: (values: string) => void;
}

/** The choices of a drop-down field. Each change reaches the form at once, so that saving never misses one. */
export default function Dropdown({ name, values, locked, update }: Props) {
  // Counts up and never goes back, so the key of a removed choice is not given to a later one. It
  // is a ref because a change to it needs no new drawing.
  const lastKey = useRef(0);
  const toChoice = (text: string): Choice => {
    lastKey.current += 1;
    return { key: lastKey.current, text };
  };
  // The function form parses the values only for the first drawing. A number or a missing value is
  // read as empty text.
  const [choices, setChoices] = useState(() =>
    DropdownValues.read(typeof values === "string" ? values : "").map(toChoice),
  );
  const [editing, setEditing] = useState<number>();
  // Takes the whole new list, in order. The keys stay in here; the parent gets the texts alone,
  // joined by DropdownValues.
  const write = (changed: Choice[]) => {
    setChoices(changed);
    update(DropdownValues.write(changed.map(({ text }) => text)));
  };
  // Only the edited choice becomes a new object. The others keep their identity, which the remove
  // button relies on: it filters by object, so of two choices with equal text just the clicked one
  // goes.
  const change = (key: number, text: string) =>
    write(choices.map((choice) => (choice.key === key ? { key, text } : choice)));

  // The empty choice is reported to the parent at once, before anything is typed. Setting its key
  // as the one in editing opens its input, which then takes the focus.
  const add = () => {
    const added = toChoice("");
    write([...choices, added]);
    setEditing(added.key);
  };

  const textOf = ({ key, text }: Choice) =>
    key === editing ? (
      <ChoiceInput text={text} change={(typed) => change(key, typed)} close={() => setEditing(undefined)} />
    ) : (
      <Text type="button" className={`${name}_value`} onClick={() => setEditing(key)}>
        {text || <Placeholder>Enter a label...</Placeholder>}
      </Text>
    );

  return (
    <>
      <MockBox $height={34} style={{ justifyContent: "space-between" }}>
        {t("dropdown")}
        <Icon name="chevron-down" />
      </MockBox>
      <List>
        {choices.map((choice) => (
          <Row key={choice.key}>
            {/* While a choice is being typed it may pass through a locked word, which must not close its input. */}
            {locked.includes(choice.text.trim()) && choice.key !== editing ? (
              <Locked>{choice.text}</Locked>
            ) : (
              <>
                {textOf(choice)}
                <IconButton
                  icon="xmark"
                  title={`${t("remove")} ${choice.text}`.trim()}
                  danger
                  onClick={() => write(choices.filter((other) => other !== choice))}
                />
              </>
            )}
          </Row>
        ))}
      </List>
      <Add type="button" onClick={add}>
        + Add New Option
      </Add>
    </>
  );
}
