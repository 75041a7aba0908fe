import { hideModal, openModal } from "app/_actions/modalActions";
import { combinedQuery, type ProfileFilter, profileAttributes } from "app/_helpers/trainingQuery";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import type { Completeness } from "app/types/training";
import { useRef, useState } from "react";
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

interface Options<List extends string> {
  /** The list is on its way: choices and searches do nothing meanwhile. Profile filters do not wait. */
  isLoading?: boolean;
  /** Which of several lists is shown. */
  list?: List;
  /** Resolves with false when the list was refused: the one before stays. */
  load: (filters: TrainingFilters, list: List) => Promise<boolean>;
}

interface Controls<List extends string> {
  /** Those of the list that is shown, or on its way. What stands in the search field may be newer. */
  filters: TrainingFilters;
  /** No answer has come yet for these filters: no page belongs to them. */
  isAsking: boolean;
  /** The list was refused, and there is none from before. */
  isMissing: boolean;
  /** Asks for a list, with other filters where some are given. */
  ask: (changes?: Partial<TrainingFilters>, list?: List) => Promise<void>;
  /** For `<DefaultFilters>`. */
  defaultFilters: DefaultFiltersProps;
  /** For `<AdvancedProfileAttributeFilters>`. */
  profileFilters: ProfileAttributeFiltersProps;
}

/** What narrows a training list. Typing alone asks nothing: Enter, the sign in the field and an emptied field do. */
export function useTrainingFilters<List extends string = "">(options: Options<List>): Controls<List> {
  const { isLoading = false, list = "" as List, load } = options;
  const dispatch = useAppDispatch();
  /** What each list was found with. The first one came before its filters could be touched. */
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
      // What is marked belongs to the list that stays; what was typed can be sent again.
      setFilters(before);
      setShown(({ q: typed }) => ({ ...before, q: typed }));
    } else setMissing(true);
  };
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
