import { hideModal, openModal } from "app/_actions/modalActions";
import { combinedQuery, type ProfileFilter, profileAttributes } from "app/_helpers/trainingQuery";
import { useAppDispatch } from "app/_reducers/store";
import type { Completeness } from "app/types/training";
import { useState } from "react";
import type { DefaultFiltersProps } from "../Components/DefaultFilters";
import { type ProfileAttributeFiltersProps, ProfileAttributeModalBody } from "../Components/ProfileAttributes";
import { closesByEnter } from "./closesByEnter";

export interface TrainingFilters {
  q: string;
  activeFilter: Completeness;
  advFilterAttrs: ProfileFilter[];
}

const noFilters: TrainingFilters = { q: "", activeFilter: "all", advFilterAttrs: [] };

/** How a list's address names the text and the profiles that are looked for. */
export const queryOf = ({ q, advFilterAttrs }: TrainingFilters) => combinedQuery(q, advFilterAttrs);

interface Options {
  /** The list is on its way: choices and searches do nothing meanwhile. Profile filters do not wait. */
  isLoading?: boolean;
  load: (filters: TrainingFilters) => void;
}

interface Controls {
  /** Those that the list was last asked for with. What stands in the search field may be newer. */
  filters: TrainingFilters;
  /** For a list that the screen asks for by itself: changes them, and tells how they are then. */
  change: (changes: Partial<TrainingFilters>) => TrainingFilters;
  /** For `<DefaultFilters>`. */
  defaultFilters: DefaultFiltersProps;
  /** For `<AdvancedProfileAttributeFilters>`. */
  profileFilters: ProfileAttributeFiltersProps;
}

/** What narrows a training list. Typing alone asks nothing: Enter, the sign in the field and an emptied field do. */
export function useTrainingFilters({ isLoading = false, load }: Options): Controls {
  const dispatch = useAppDispatch();
  const [shown, setShown] = useState(noFilters);
  const [filters, setFilters] = useState(noFilters);
  const { q, activeFilter, advFilterAttrs } = shown;

  const change = (changes: Partial<TrainingFilters>) => {
    const changed = { ...shown, ...changes };
    setShown(changed);
    setFilters(changed);
    return changed;
  };
  const ask = (changes: Partial<TrainingFilters> = {}) => load(change(changes));
  const type = (text: string) => {
    // Else the list on its way would stand under an empty field, found by the text that was in it.
    const isListOfText = filters.q !== "";
    if (text === "" && (!isLoading || isListOfText)) ask({ q: text });
    else setShown({ ...shown, q: text });
  };

  const addProfileFilter = () => {
    const isFree = ({ name }: { name: string }) => advFilterAttrs.every((filter) => filter.name !== name);
    const attributes = profileAttributes().filter(isFree);
    let [chosen] = attributes;
    let value = "";
    if (!chosen) return;
    const confirm = () => {
      const text = value.trim();
      if (chosen && text) ask({ advFilterAttrs: [...advFilterAttrs, { ...chosen, value: text }] });
    };
    const body = (
      <ProfileAttributeModalBody
        attributes={attributes}
        handleSelectChange={({ target }) => {
          chosen = attributes[target.selectedIndex];
        }}
        handleInputChange={({ target }) => {
          value = target.value;
        }}
        submitHandler={(event) => {
          if (!closesByEnter(event)) return;
          dispatch(hideModal());
          confirm();
        }}
      />
    );
    const { t } = ZELTO.___;
    dispatch(
      openModal("CONFIRM", { title: t("user_attributes"), buttonText: t("add_new"), buttonFunc: confirm, body }),
    );
  };

  return {
    filters,
    change,
    defaultFilters: {
      active: activeFilter,
      inputValue: q,
      clickHandler: (choice) => () => {
        if (!isLoading) ask({ activeFilter: choice });
      },
      inputHandler: ({ target }) => type(target.value),
      inputSubmit: (event) => {
        if ("key" in event && (event.key !== "Enter" || event.nativeEvent.isComposing)) return;
        if (!isLoading) ask();
      },
      clearValue: () => type(""),
    },
    profileFilters: {
      attributesInUse: advFilterAttrs,
      handleAdd: addProfileFilter,
      handleRemove: (name) => () => ask({ advFilterAttrs: advFilterAttrs.filter((filter) => filter.name !== name) }),
    },
  };
}
