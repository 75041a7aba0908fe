/*
 * Offers the two orders of the results as toggles and marks the one in the tray's state. The item
 * values are also names of address parameters: with most_recent active the query holds
 * "&most_recent=1", and parseUrlParams reads the order back from that name, so the two must stay
 * the same.
 */
import ButtonToggles from "app/_components/FormElements/ButtonToggles";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { Sort } from "../searchState";
import { useTray } from "../useSearchTray";

const Heading = styled.div({ margin: "var(--space-4) 0 var(--space-1)", color: "var(--text-soft)", fontSize: 12 });

export default function SortOptions() {
  const { state, clickSortHandler } = useTray();
  return (
    <>
      <Heading className="sort-header">{t("search_sort_label")}</Heading>
      <div className="sort-container">
        <ButtonToggles
          items={[
            { value: "adv_sort_relevance", label: t("most_relevant") },
            { value: "most_recent", label: t("most_recent") },
          ]}
          active={state.selectedSort}
          handleChange={(sort) => clickSortHandler(sort as Sort)}
          itemStyles={{ flex: "1 1 120px", background: "var(--paper)", color: "var(--text)" }}
        />
      </div>
    </>
  );
}
