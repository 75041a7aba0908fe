import type { AutocompleteProps, AutocompleteRenderInputParams } from "@mui/material/Autocomplete";
import TextField from "@mui/material/TextField";
import { t } from "app/_helpers/translator";
import type { ReactNode, Ref } from "react";
import { getOptionItem, getTagItems, type PickerEntry, type TagPropsOf } from "../Async/shared/StyledComponents";
import { StyledAutocomplete } from "./StyledComponents";
import { useEnter } from "./useEnter";

type KitProps<Entry> = AutocompleteProps<Entry, boolean, false, boolean>;

interface Props<Entry> extends Omit<KitProps<Entry>, "renderInput" | "renderOption" | "renderValue"> {
  placeholder: string;
  /** The input's name for screen readers; if left out, the placeholder. */
  label?: string;
  /** Draws an entry in the list, and in its tag where several can be chosen. */
  drawEntry?: (entry: Entry) => ReactNode;
  /** Draws the one chosen entry. Without it the input holds its text. */
  drawChosen?: (entry: Entry) => ReactNode;
  /** Draws the end of the input, from what the kit would put into it: its buttons. */
  drawEnd?: (input: AutocompleteRenderInputParams["slotProps"]["input"]) => ReactNode;
  fieldRef?: Ref<HTMLDivElement>;
  /**
   * The text that the options were found for, null before the first answer. Enter takes the first option, and waits if
   * the typed text is another one. Left out where Enter takes the text itself.
   */
  foundFor?: string | null;
}

/** An input with a list of what the service found for its text. */
export default function PickerField<Entry extends PickerEntry>(props: Props<Entry>) {
  const { placeholder, label = placeholder, autoFocus, fieldRef, foundFor, ...others } = props;
  const { drawEntry = getOptionItem, drawChosen, drawEnd, ...kit } = others;
  const { isFirstMeant, openName, hearTyping, hearChoice, hearKey } = useEnter(foundFor);
  // A field for a single entry shows the chosen name as its text: typed again, the name means nobody new.
  const chosenName = !kit.multiple && kit.value ? kit.getOptionLabel?.(kit.value as Entry).trim() : "";
  const unchosen = openName && openName !== chosenName ? openName : undefined;
  const drawTags = (entries: unknown, getTagProps: unknown) =>
    getTagItems(entries as Entry[], getTagProps as TagPropsOf, drawEntry);
  return (
    <StyledAutocomplete<Entry, boolean, false, boolean>
      // All options are offered: the service has compared them with the text.
      filterOptions={(found) => found}
      noOptionsText={t("no_results")}
      autoHighlight={isFirstMeant}
      renderInput={({ slotProps, ...params }) => (
        <TextField
          {...params}
          ref={fieldRef}
          autoFocus={autoFocus}
          placeholder={placeholder}
          slotProps={{
            ...slotProps,
            input: drawEnd ? { ...slotProps.input, endAdornment: drawEnd(slotProps.input) } : slotProps.input,
            htmlInput: { ...slotProps.htmlInput, "aria-label": label, "data-open-name": unchosen },
          }}
        />
      )}
      renderOption={({ key, ...item }, entry) => (
        <li key={key} {...item}>
          {drawEntry(entry)}
        </li>
      )}
      renderValue={kit.multiple ? drawTags : drawChosen && ((entry) => drawChosen(entry as Entry))}
      {...kit}
      onChange={(...change) => {
        hearChoice();
        kit.onChange?.(...change);
      }}
      onInputChange={(event, text, reason) => {
        hearTyping(text, reason);
        kit.onInputChange?.(event, text, reason);
      }}
      onKeyDown={(event) => {
        kit.onKeyDown?.(event);
        hearKey(event);
      }}
    />
  );
}
