import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import type { ComponentProps, MouseEventHandler } from "react";
import "app/_css/training/filter-input.css";

interface Props extends ComponentProps<"input"> {
  /** Whether there is something to clear. */
  hasText: boolean;
  onSearch: MouseEventHandler;
  onClear: MouseEventHandler;
}

/** A search field that asks only when it is told to. */
export default function FilterInput({ hasText, onSearch, onClear, ...input }: Props) {
  return (
    <div className="training-filter-input">
      <input type="text" {...input} />
      <button
        type="button"
        className="training-filter-input-search"
        title={t("filter")}
        aria-label={t("filter")}
        onClick={onSearch}
      >
        <Icon name="magnifying-glass" />
      </button>
      {hasText && (
        <button
          type="button"
          className="training-filter-input-clear"
          title={t("clear")}
          aria-label={t("clear")}
          onClick={(event) => {
            onClear(event);
            // The cross disappears with the text, so the field takes the keyboard.
            event.currentTarget.parentElement?.querySelector("input")?.focus();
          }}
        >
          <Icon name="xmark" />
        </button>
      )}
    </div>
  );
}
