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

/** The rules need "&&&" to outweigh the control kit's own. */
const Row = styled.div({
  position: "relative",
  "&&& .MuiAutocomplete-inputRoot": { minHeight: "var(--control-height)", padding: "0 68px 0 8px" },
  "&&& .MuiAutocomplete-input": { padding: 0, fontSize: "var(--field-text)" },
  "&&& .MuiAutocomplete-input::placeholder": { color: "var(--text-soft)", opacity: 1 },
  "&&& .MuiAutocomplete-endAdornment": { right: 36 },
  "&&& .MuiAutocomplete-clearIndicator": { visibility: "visible" },
});

/** The icon lets presses through to the field below. */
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

/** The service's suggestions for the keywords, once the typing has paused. */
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
      // If the suggestions fail, the member can search all the same.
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

/** The first entry of the list: the words as they were typed. */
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
  // Words from the address need no suggestions, nor does a search with a form, whose results follow at once.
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
          // The cross beside a suggestion brings the words back.
          if (reason !== "input" && (reason !== "clear" || suggestion)) return;
          setTyped(text);
          handleRegularInput(text);
        }}
        onChange={(event, chosen) => {
          // The pressed key would also act on the element that gets the keyboard next, or on the words that are back.
          event.preventDefault();
          if (chosen === null) handleRemoveItemSelect();
          // Enter and the first entry search for the words themselves.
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
