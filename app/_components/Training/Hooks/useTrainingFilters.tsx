import { hideModal, openModal } from "app/_actions/modalActions";
import { type ProfileFilter, profileAttributes } from "app/_helpers/trainingQuery";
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

interface Options {
  /** The list is on its way: choices and searches do nothing meanwhile. Profile filters do not wait. */
  isLoading?: boolean;
  load: (filters: TrainingFilters) => void;
}

interface Controls {
  filters: TrainingFilters;
  /** Changes them without loading, and tells how they are then. */
  change: (changes: Partial<TrainingFilters>) => TrainingFilters;
  /** For `<DefaultFilters>`. */
  defaultFilters: DefaultFiltersProps;
  /** For `<AdvancedProfileAttributeFilters>`. */
  profileFilters: ProfileAttributeFiltersProps;
}

/** What narrows a training list. Typing alone asks nothing: Enter, the sign in the field and an emptied field do. */
export function useTrainingFilters({ isLoading = false, load }: Options): Controls {
  const dispatch = useAppDispatch();
  const [filters, setFilters] = useState<TrainingFilters>({ q: "", activeFilter: "all", advFilterAttrs: [] });
  const { q, activeFilter, advFilterAttrs } = filters;

  const change = (changes: Partial<TrainingFilters>) => {
    const changed = { ...filters, ...changes };
    setFilters(changed);
    return changed;
  };
  const type = (text: string) => {
    const changed = change({ q: text });
    if (text === "" && !isLoading) load(changed);
  };

  const addProfileFilter = () => {
    const isFree = ({ name }: { name: string }) => advFilterAttrs.every((filter) => filter.name !== name);
    const attributes = profileAttributes().filter(isFree);
    let [chosen] = attributes;
    let value = "";
    if (!chosen) return;
    const confirm = () => {
      const text = value.trim();
      if (chosen && text) load(change({ advFilterAttrs: [...advFilterAttrs, { ...chosen, value: text }] }));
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
        if (!isLoading) load(change({ activeFilter: choice }));
      },
      inputHandler: ({ target }) => type(target.value),
      inputSubmit: (event) => {
        if ("key" in event && (event.key !== "Enter" || event.nativeEvent.isComposing)) return;
        if (!isLoading) load(filters);
      },
      clearValue: () => type(""),
    },
    profileFilters: {
      attributesInUse: advFilterAttrs,
      handleAdd: addProfileFilter,
      handleRemove: (name) => () =>
        load(change({ advFilterAttrs: advFilterAttrs.filter((filter) => filter.name !== name) })),
    },
  };
}
