/*
 * Draws a row of completeness buttons and a search field. It holds no state: the pressed choice
 * and the text come in as props, and each click or key goes back to the caller's handlers.
 */
import FilterInput from "app/_components/ManagementDashboards/Components/FilterInput";
import { t } from "app/_helpers/translator";
import type { Completeness } from "app/types/training";
import type { ChangeEventHandler, KeyboardEvent, MouseEvent, MouseEventHandler } from "react";
import "app/_css/training/filters.css";

/**
 * Gives the order of the buttons. Each value is also the translation key of its label.
 */
const choices: Completeness[] = ["all", "incomplete", "complete"];

export interface DefaultFiltersProps {
  /**
   * Exactly the button whose choice equals this one is marked as pressed.
   */
  active: Completeness;
  /** Makes the handler of a choice. */
  clickHandler: (choice: Completeness) => MouseEventHandler;
  /**
   * The field shows just this text, so `inputHandler` has to store what is typed.
   */
  inputValue: string;
  inputHandler: ChangeEventHandler<HTMLInputElement>;
  /** Gets every key in the field, and presses of the field's icon. */
  inputSubmit: (event: KeyboardEvent<HTMLInputElement> | MouseEvent) => void;
  clearValue: MouseEventHandler;
}

/** Filters by completeness and by a text. */
export function DefaultFilters({
  active,
  clickHandler,
  inputValue,
  inputHandler,
  inputSubmit,
  clearValue,
}: DefaultFiltersProps) {
  // `inputSubmit` is given to the field twice, for keys and for the icon, so the handler must
  // itself tell a submitting key from ordinary typing.
  return (
    <div className="training-filters">
      {choices.map((choice) => (
        <button
          key={choice}
          type="button"
          className="training-pill"
          aria-pressed={choice === active}
          onClick={clickHandler(choice)}
        >
          {t(choice)}
        </button>
      ))}
      <FilterInput
        value={inputValue}
        placeholder={t("search_header")}
        aria-label={t("search_header")}
        hasText={inputValue !== ""}
        onChange={inputHandler}
        onKeyDown={inputSubmit}
        onSearch={inputSubmit}
        onClear={clearValue}
      />
    </div>
  );
}
