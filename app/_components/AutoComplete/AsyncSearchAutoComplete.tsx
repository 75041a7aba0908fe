import { useLazySearch } from "app/graphql/hooks/search";
import { SearchEntityType } from "app/types";
import { useEffect, useMemo } from "react";
import AutoComplete, { type AutoCompleteProps } from "./AutoComplete";

interface Props
  extends Omit<AutoCompleteProps, "options" | "foundFor" | "loading" | "onInputChange" | "suppressionList"> {
  type: SearchEntityType;
  /** Ids of members who are never offered. */
  suppressionList?: (number | string)[];
}

/** Chooses members, or other things of one kind, by a part of their name. Lives below the GraphQL client. */
export default function AsyncSearchAutoComplete({ type, suppressionList, ...others }: Props) {
  const { search, loading, data, foundFor } = useLazySearch({ type });
  useEffect(() => {
    search("");
  }, [search]);
  const suppressed = useMemo(() => suppressionList?.map((id) => `${SearchEntityType.user}-${id}`), [suppressionList]);
  return (
    <AutoComplete
      {...others}
      options={data}
      foundFor={foundFor}
      loading={loading}
      suppressionList={suppressed}
      onInputChange={(_, text) => search(text)}
    />
  );
}
