/*
 * Draws the suggestions of the `autoSuggest` slice at the position kept there, and turns keys and
 * clicks into actions. The marked row is local state, an index into the collection, which the
 * arrow keys move. A click on a row, Enter and Tab all end in `choose`, which dispatches the text
 * for the field. Escape and a click outside the box dispatch the closing instead.
 */
import { cleanseAndClose, triggerUpdateValue } from "app/_actions/autoSuggestActions";
import { userAvatarElement } from "app/_helpers/y/people";
import type { SuggestionItem } from "app/_reducers/autoSuggestReducer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useEffect, useEffectEvent, useRef, useState } from "react";

const Box = styled.div({
  position: "absolute",
  zIndex: 100,
  width: 140,
  maxWidth: 250,
  overflow: "hidden",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  boxShadow: "var(--shadow)",
  color: "var(--text)",
  fontSize: "0.9rem",
  transition: "transform 225ms",
  "@media (prefers-reduced-motion: reduce)": { transition: "none" },
});

const List = styled.ul({ margin: 0, padding: 0, listStyle: "none" });

const Row = styled.li({ ":hover, &.selected": { background: "var(--theme-color-a-soft)" } });

const Choice = styled.button({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  width: "100%",
  minHeight: 36,
  padding: "var(--space-1) var(--space-2)",
  border: 0,
  background: "none",
  color: "inherit",
  font: "inherit",
  textAlign: "left",
  cursor: "pointer",
  "@media (pointer: coarse)": { minHeight: 40 },
});

const Name = styled.span({ minWidth: 0, overflowWrap: "anywhere" });

/**
 * The same id stands on the row's button and goes to `triggerUpdateValue`, so both take it from
 * here.
 */
const idOf = ({ id }: SuggestionItem) => `autoSuggest-${id}`;
/**
 * An item without an alias, or with an empty one, goes by its name.
 */
const aliasOf = (item: SuggestionItem) => ("alias" in item && item.alias) || item.name;

function UserItem({ item }: { item: SuggestionItem }) {
  // The avatar writes into the record that it gets, so it gets a copy.
  const member = { ...item, display_user_name: aliasOf(item) };
  return (
    <>
      {userAvatarElement(member, 20, 20, "autoImg")}
      <Name>{item.name?.trim() ? item.name : `@${aliasOf(item)}`}</Name>
    </>
  );
}

/** The list listens to the keys of the whole page, because the member goes on typing in their field. */
export default function SuggestList() {
  const dispatch = useAppDispatch();
  const { collection, position } = useAppSelector(({ autoSuggest }) => autoSuggest);
  const [marked, setMarked] = useState(0);
  const box = useRef<HTMLDivElement>(null);
  // The first item speaks for the whole list, so a collection must not mix hashtags with members.
  const isOfHashtags = collection[0]?.type === 2;
  const choose = (item: SuggestionItem) =>
    dispatch(triggerUpdateValue(idOf(item), isOfHashtags ? `#${item.name}` : `@${aliasOf(item)}`));

  // The listener is added once, but as an effect event it reads the present `marked` and
  // `collection` at each key.
  const hearKey = useEffectEvent((event: KeyboardEvent) => {
    // Adding the length keeps the index from going below zero. With 5 rows, up from row 0 gives (0
    // - 1 + 5) % 5 = 4, and down from row 4 gives 0.
    const move = (step: 1 | -1) => setMarked((marked + step + collection.length) % collection.length);
    // The index stays when the collection changes, so it can lie past the end of a shorter one;
    // then nothing is chosen.
    const chooseMarked = () => collection[marked] && choose(collection[marked]);
    const actions: Record<string, () => void> = {
      Escape: () => dispatch(cleanseAndClose()),
      ArrowUp: () => move(-1),
      ArrowDown: () => move(1),
      Enter: chooseMarked,
      Tab: chooseMarked,
    };
    // While an input method is composing a character, Enter and the arrows belong to it.
    const act = !event.isComposing && Object.hasOwn(actions, event.key) && actions[event.key];
    if (!act) return;
    // Otherwise Tab would also leave the field, and the arrows would move its caret.
    event.preventDefault();
    event.stopPropagation();
    act();
  });
  const hearClick = useEffectEvent(({ target }: MouseEvent) => {
    if (!box.current?.contains(target as Node)) dispatch(cleanseAndClose());
  });
  useEffect(() => {
    const gone = new AbortController();
    window.addEventListener("keydown", hearKey, { signal: gone.signal });
    // Clicks are heard on their way down: a chosen row is gone when the click comes up again.
    window.addEventListener("click", hearClick, { capture: true, signal: gone.signal });
    // One signal serves both listeners, so this removes them together.
    return () => gone.abort();
  }, []);

  return (
    <Box ref={box} style={position}>
      <List className="autoSuggestList">
        {collection.map((item) => (
          <Row key={item.id} className={`autoSuggestItem ${item.id === collection[marked]?.id ? "selected" : ""}`}>
            <Choice
              type="button"
              id={idOf(item)}
              tabIndex={-1}
              // The caret stays in the field.
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => choose(item)}
            >
              {isOfHashtags ? <Name>#{item.name}</Name> : <UserItem item={item} />}
            </Choice>
          </Row>
        ))}
      </List>
    </Box>
  );
}
