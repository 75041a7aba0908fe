/*
 * Draws the profile filters in use as chips that can each be cleared, and the two fields of the
 * dialog that adds another. No component here has React state: useTrainingFilters passes in the
 * filters and the handlers, and clicks, choices and typed text go back to it. When a filter is
 * added or removed, that hook loads the list again, and the chips are redrawn from its changed
 * filters.
 */
import Icon from "app/_components/elements/Icon";
import { passFocus } from "app/_helpers/passFocus";
import type { ProfileAttribute, ProfileFilter } from "app/_helpers/trainingQuery";
import { t } from "app/_helpers/translator";
import type { ChangeEventHandler, KeyboardEventHandler, MouseEventHandler } from "react";
import "app/_css/training/filters.css";

function ProfileAttributeFilterItems({ label, value, removeItem }: ProfileFilter & { removeItem: MouseEventHandler }) {
  // The button holds nothing but an icon, so this text is both its tooltip and its accessible
  // name. It includes the label to tell the buttons of several chips apart.
  const remove = `${t("clear")} ${label}`;
  return (
    <span className="training-chip">
      <span>{`${label} = ${value}`}</span>
      <button
        type="button"
        title={remove}
        aria-label={remove}
        onClick={(event) => {
          // The focus is passed on first, while the pressed button is still in the page. Once the
          // chip is removed, a focus left on its button would be lost.
          passFocus(event.currentTarget, ".training-filters");
          removeItem(event);
        }}
      >
        <Icon name="xmark" />
      </button>
    </span>
  );
}

export interface ProfileAttributeFiltersProps {
  /**
   * The dialog offers only attributes whose name has no filter yet, so the name can serve as the
   * key of a chip and pick out the filter to remove.
   */
  attributesInUse: ProfileFilter[];
  handleAdd: MouseEventHandler;
  /** Makes the handler that removes the filter of that name. */
  handleRemove: (name: string) => MouseEventHandler;
}

/** Filters a list of members by the fields of their profiles. */
export function AdvancedProfileAttributeFilters({
  attributesInUse,
  handleAdd,
  handleRemove,
}: ProfileAttributeFiltersProps) {
  return (
    <div className="training-filters">
      <span className="training-chips-label">{t("advanced_filters")}</span>
      {attributesInUse.map((filter) => (
        <ProfileAttributeFilterItems key={filter.name} {...filter} removeItem={handleRemove(filter.name)} />
      ))}
      <button
        type="button"
        className="training-add-filter"
        title={t("add_filter_attribute")}
        aria-label={t("add_filter_attribute")}
        onClick={handleAdd}
      >
        <Icon name="circle-plus" />
      </button>
    </div>
  );
}

interface ProfileAttributeModalBodyProps {
  /**
   * The options must keep the order of this array, with none added before them: the hook finds the
   * choice by selectedIndex, and takes the first attribute as chosen until the select changes.
   */
  attributes: ProfileAttribute[];
  handleSelectChange: ChangeEventHandler<HTMLSelectElement>;
  /**
   * The hook trims the text only on confirming. A blank text then adds no filter and loads
   * nothing.
   */
  handleInputChange: ChangeEventHandler<HTMLInputElement>;
  /** Gets every key in the text field. */
  submitHandler: KeyboardEventHandler<HTMLInputElement>;
}

/** Both fields keep their own values, because the dialog is drawn apart from the screen. */
export function ProfileAttributeModalBody({
  attributes,
  handleSelectChange,
  handleInputChange,
  submitHandler,
}: ProfileAttributeModalBodyProps) {
  return (
    <div className="training-attribute">
      {/* biome-ignore lint/a11y/noAutofocus: the dialog is about these fields */}
      <select autoFocus aria-label={t("user_attributes")} onChange={handleSelectChange}>
        {attributes.map(({ name, label }) => (
          <option key={name} value={name}>
            {label}
          </option>
        ))}
      </select>
      <input type="text" aria-label={t("filter")} onChange={handleInputChange} onKeyDown={submitHandler} />
    </div>
  );
}
