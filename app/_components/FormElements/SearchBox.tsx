/*
 * Holds the typed text and passes it to `onSearch`, either after a pause in the typing or at once.
 * Every change shows in the field immediately, while the search runs through a debounced function.
 * Enter and the cross go past that function and cancel what is still waiting in it, so one text is
 * not searched twice.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { debounce } from "es-toolkit";
import { useEffect, useEffectEvent, useMemo, useRef, useState } from "react";
import { fieldLook } from "./looks";

const Box = styled.div({ position: "relative", width: "100%", minWidth: 0 });
/**
 * The padding leaves room for the sign on the left and the 36px cross on the right. The browser's
 * own cross is hidden, as there would be two.
 */
const Field = styled.input(fieldLook, { paddingInline: 36, "::-webkit-search-cancel-button": { display: "none" } });
/**
 * Lets clicks through, so that pressing the sign still reaches the field beneath.
 */
const Sign = styled(Icon)({
  position: "absolute",
  top: "50%",
  left: 13,
  transform: "translateY(-50%)",
  color: "var(--text-soft)",
  fontSize: 13,
  pointerEvents: "none",
});
const Clear = styled.button({
  position: "absolute",
  top: 0,
  right: 0,
  width: 36,
  height: "100%",
  padding: 0,
  border: 0,
  background: "none",
  color: "var(--text-soft)",
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
});

interface Props {
  /** Also names the field. */
  placeholder: string;
  /** The text at the start. */
  value?: string;
  /** Milliseconds of pause in the typing before the search. Enter and the cross do not wait. */
  delay?: number;
  onSearch: (text: string) => void;
}

/** A field that searches while one types. */
export default function SearchBox({ placeholder, value = "", delay = 500, onSearch }: Props) {
  // Only the first `value` counts; a later one does not replace what was typed.
  const [text, setText] = useState(value);
  const field = useRef<HTMLInputElement>(null);
  // Calls the `onSearch` of the latest drawing, though the debounced function below is kept from
  // an earlier one.
  const search = useEffectEvent(onSearch);
  // Must outlive single drawings: a new function at each keystroke would have its own timer, and
  // each letter would be searched.
  const searchLater = useMemo(() => debounce((typed: string) => search(typed), delay), [delay]);
  // Drops a waiting search when the field goes away or `delay` changes.
  useEffect(() => () => searchLater.cancel(), [searchLater]);

  const searchNow = (typed: string) => {
    // Without this, Enter pressed 100 ms after the last letter would search now and once more 400
    // ms later, at the default delay.
    searchLater.cancel();
    onSearch(typed);
  };
  const clear = () => {
    setText("");
    searchNow("");
    // The cross disappears with the text, and the focus would be lost with it.
    field.current?.focus();
  };
  return (
    <Box role="search">
      <Sign name="magnifying-glass" />
      <Field
        ref={field}
        type="search"
        placeholder={placeholder}
        aria-label={placeholder}
        value={text}
        onChange={({ target }) => {
          setText(target.value);
          searchLater(target.value);
        }}
        onKeyDown={({ key }) => key === "Enter" && searchNow(text)}
      />
      {text && (
        <Clear type="button" aria-label={t("clear")} title={t("clear")} onClick={clear}>
          <Icon name="xmark" />
        </Clear>
      )}
    </Box>
  );
}
