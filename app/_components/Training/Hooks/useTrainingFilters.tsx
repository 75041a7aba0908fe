import { hideModal, openModal } from "app/_actions/modalActions";
import { noFilters, profileAttributes, type TrainingFilters } from "app/_helpers/trainingQuery";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import { useRef, useState } from "react";
import type { DefaultFiltersProps } from "../Components/DefaultFilters";
import { type ProfileAttributeFiltersProps, ProfileAttributeModalBody } from "../Components/ProfileAttributes";
import { closesByEnter } from "./closesByEnter";

interface Options<List extends string> {
  /** While the list is loading, choices and searches do nothing. Profile filters work all the same. */
  isLoading?: boolean;
  /** The shown list, if the screen has several. */
  list?: List;
  /** Loads a list. Resolves with false when the service refused: the former list stays. */
  load: (filters: TrainingFilters, list: List) => Promise<boolean>;
}

interface Controls<List extends string> {
  /** The filters of the list that is shown or loading. The text in the search field may be newer. */
  filters: TrainingFilters;
  /** There is no answer yet for these filters, so no further page can be loaded. */
  isAsking: boolean;
  /** The list was refused, and there is no former one. */
  isMissing: boolean;
  /** Loads a list, with the changed filters if some are given. */
  ask: (changes?: Partial<TrainingFilters>, list?: List) => Promise<void>;
  /** The props of `<DefaultFilters>`. */
  defaultFilters: DefaultFiltersProps;
  /** The props of `<AdvancedProfileAttributeFilters>`. */
  profileFilters: ProfileAttributeFiltersProps;
}

/** The filters of a training list. Typing alone loads nothing: Enter, the field's icon and an emptied field do. */
export function useTrainingFilters<List extends string = "">(options: Options<List>): Controls<List> {
  const { isLoading = false, list = "" as List, load } = options;
  const dispatch = useAppDispatch();
  /** The filters of each loaded list. The first list came without any. */
  const listed = useRef<Partial<Record<List, TrainingFilters>>>({ [list]: noFilters } as Record<List, TrainingFilters>);
  const latest = useRef<TrainingFilters>(undefined);
  const [isAsking, setAsking] = useState(false);
  const [isMissing, setMissing] = useState(false);
  const [shown, setShown] = useState(noFilters);
  const [filters, setFilters] = useState(noFilters);
  const { q, activeFilter, advFilterAttrs } = shown;

  const ask = async (changes: Partial<TrainingFilters> = {}, wanted = list) => {
    const changed = { ...shown, ...changes };
    latest.current = changed;
    setShown(changed);
    setFilters(changed);
    setAsking(true);
    setMissing(false);
    const hasCome = await load(changed, wanted);
    if (latest.current !== changed) return;
    setAsking(false);
    const before = listed.current[wanted];
    if (hasCome) listed.current[wanted] = changed;
    else if (before) {
      // The marked choices are those of the list that stays. The typed text stays, too, and can be sent again.
      setFilters(before);
      setShown(({ q: typed }) => ({ ...before, q: typed }));
    } else setMissing(true);
  };
  const type = (text: string) => {
    // A list for a text must not appear below the emptied field, so the search is repeated even while it is loading.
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
    dispatch(
      openModal("CONFIRM", { title: t("user_attributes"), buttonText: t("add_new"), buttonFunc: confirm, body }),
    );
  };

  return {
    filters,
    isAsking,
    isMissing,
    ask,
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
