import Icon from "app/_components/elements/Icon";
import PickerField from "app/_components/Pickers/shared/PickerField";
import { requestOrThrow } from "app/_helpers/request";
import { searchValue } from "app/_helpers/searchValue";
import { t } from "app/_helpers/translator";
import { imageSize } from "app/_helpers/y/people";
import styled from "app/theme/styled";
import { useEffect, useState } from "react";
import type { KeywordSuggestion } from "../searchState";
import { useTray } from "../useSearchTray";

const lookUpDelay = 300;

/** Several times "&": the control kit's own rules weigh as much. */
const Row = styled.div({
  position: "relative",
  "&&& .MuiAutocomplete-inputRoot": { minHeight: "var(--control-height)", padding: "0 68px 0 8px" },
  "&&& .MuiAutocomplete-input": { padding: 0, fontSize: "var(--field-text)" },
  "&&& .MuiAutocomplete-input::placeholder": { color: "var(--text-soft)", opacity: 1 },
  "&&& .MuiAutocomplete-endAdornment": { right: 36 },
  "&&& .MuiAutocomplete-clearIndicator": { visibility: "visible" },
});

/** A press on it reaches the field below. */
const SearchGoButton = styled.span({
  position: "absolute",
  top: 0,
  right: 12,
  color: "var(--theme-ink-a)",
  fontSize: 16,
  lineHeight: "var(--control-height)",
  pointerEvents: "none",
});

const Suggestion = styled.span({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  minWidth: 0,
  fontSize: "var(--field-text)",
});
const Text = styled.span({ minWidth: 0, overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" });
const Sign = styled.span({
  flex: "none",
  width: 22,
  height: 22,
  overflow: "hidden",
  borderRadius: "50%",
  color: "var(--text-soft)",
  lineHeight: "22px",
  textAlign: "center",
});

function drawSuggestion({ item_text, icon_class, icon_image }: KeywordSuggestion) {
  return (
    <Suggestion>
      <Sign>
        {icon_class ? (
          <i className={icon_class} aria-hidden />
        ) : (
          <img src={imageSize(icon_image, 22, 22, 1)} width={22} height={22} alt="" />
        )}
      </Sign>
      <Text>{item_text}</Text>
    </Suggestion>
  );
}

const IndentedSuggestion = styled.div({ marginLeft: 20 });

const drawOption = (suggestion: KeywordSuggestion) =>
  suggestion.is_indented ? (
    <IndentedSuggestion>{drawSuggestion(suggestion)}</IndentedSuggestion>
  ) : (
    drawSuggestion(suggestion)
  );

/** What the service knows for the keywords, once the typing has paused. */
function useSuggestions(text: string): KeywordSuggestion[] {
  const [found, setFound] = useState<KeywordSuggestion[]>([]);
  useEffect(() => {
    if (!text.trim()) {
      setFound([]);
      return;
    }
    const asking = new AbortController();
    const { signal } = asking;
    const ask = async () => {
      const path = `/search.json?q=title:${searchValue(text)}&limit=30&offset=0&autosearch=1`;
      // They are an offer: without them one searches all the same.
      const answer = await requestOrThrow<{ posts?: KeywordSuggestion[] }>(path, { signal }).catch(() => {});
      if (!signal.aborted) setFound(answer?.posts ?? []);
    };
    const timer = setTimeout(ask, lookUpDelay);
    return () => {
      clearTimeout(timer);
      asking.abort();
    };
  }, [text]);
  return found;
}

/** The words as they are stand before what the service offers. */
const asTyped = (text: string): KeywordSuggestion => ({
  item_text: text,
  icon_class: "fa fa-search",
  icon_image: "",
  is_indented: false,
  url: "",
  post_list_url: false,
});

const isOpenable = (chosen: unknown): chosen is KeywordSuggestion =>
  typeof chosen === "object" && (chosen as KeywordSuggestion).url !== "";

export default function AutoSearchInput() {
  const { state, handleRegularInput, handleItemSelect, handleRemoveItemSelect } = useTray();
  const { fieldValues, selectedForm, suggestion } = state;
  const q = String(fieldValues.q ?? "");
  const [typed, setTyped] = useState("");
  // Words from the address are no question, and with a form the results themselves follow.
  const question = selectedForm.form_id === 0 && typed === q ? q : "";
  const found = useSuggestions(question);
  const placeholder = t(selectedForm.fields.length > 0 ? "keywords_additional" : "keywords");
  return (
    <Row>
      <PickerField<KeywordSuggestion>
        freeSolo
        placeholder={suggestion ? "" : placeholder}
        label={placeholder}
        value={suggestion ?? null}
        inputValue={suggestion ? "" : q}
        options={question.trim() ? [asTyped(question), ...found] : []}
        getOptionKey={(option) => (typeof option === "string" ? option : `${option.url} ${option.item_text}`)}
        getOptionLabel={(option) => (typeof option === "string" ? option : option.item_text)}
        isOptionEqualToValue={(option, chosen) => option.url === (chosen as KeywordSuggestion).url}
        drawEntry={drawOption}
        drawChosen={drawSuggestion}
        onInputChange={(_, text, reason) => {
          // The cross beside a suggestion gives the words back.
          if (reason !== "input" && (reason !== "clear" || suggestion)) return;
          setTyped(text);
          handleRegularInput(text);
        }}
        onChange={(event, chosen) => {
          // The key that did it would go on to what has the focus by then, or to the words that are back.
          event.preventDefault();
          if (chosen === null) handleRemoveItemSelect();
          // Enter, or the first entry: the words themselves.
          else handleItemSelect(isOpenable(chosen) ? chosen : undefined);
        }}
      />
      <SearchGoButton className="search-go-button">
        <span id="searchGoIcon">
          <Icon name="magnifying-glass" />
        </span>
      </SearchGoButton>
    </Row>
  );
}
