/*
 * Draws the bar with the search box and the controls that narrow or order the list. The selects
 * read their values and options from the dashboard's context, and changes go back through
 * setFilterOption, which gets just the option that changed. The tab of the team's members has the
 * attribute filter beside the search box, while other tabs have the selects, folded away behind a
 * button in a narrow dashboard.
 */
import SearchBox from "app/_components/FormElements/SearchBox";
import Select from "app/_components/FormElements/Select";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useTaskDashboardContext } from "../Context";
import AttributeFilter from "./AttributeFilter";
import MobileHorizontalSlider from "./MobileHorizontalSlider";

/**
 * In a narrow dashboard the second part overrides the first: the grid has a single column, so the
 * controls stand below each other at full width.
 */
const Bar = styled.div<{ $isNarrow: boolean }>(
  {
    "--control-height": "43px",
    display: "flex",
    flexWrap: "wrap",
    alignItems: "flex-end",
    gap: "var(--space-3) var(--space-4)",
    padding: "var(--space-4) 0",
    borderBottom: "1px solid var(--line)",
  },
  ({ $isNarrow }) => $isNarrow && { display: "grid", alignItems: "stretch", paddingTop: "var(--space-3)" },
);

const Search = styled.div({ flex: "1 1 200px" });
/** The selects grow before the search box does, and shrink before one of them gets a line of its own. */
const Choice = styled.div<{ $isNarrow: boolean }>(({ $isNarrow }) => ({
  flex: "99 1 150px",
  maxWidth: $isNarrow ? undefined : 200,
}));

/**
 * Each name is a key of filterValues and filterOptions and also of the option to set, hence `as
 * const`. A choice in the last select calls setFilterOption with { sort: value }.
 */
const selects = [
  { name: "status", phrase: "task_header_status" },
  { name: "priority", phrase: "task_header_priority" },
  { name: "sort", phrase: "task_header_order" },
] as const;

/** Chooses which entries the list shows, and in which order. */
export default function FilterSort() {
  const { currentTab, filterValues, filterOptions, setFilterOption, isNarrow } = useTaskDashboardContext();
  const choices = selects.map(({ name, phrase }) => (
    <Choice key={name} $isNarrow={isNarrow}>
      <Select
        name={name}
        label={t(phrase)}
        labelStyle={{ fontSize: 13, fontWeight: 600 }}
        style={{ marginBottom: 0 }}
        value={filterValues[name]}
        options={filterOptions[name]}
        onChange={({ target }) => setFilterOption({ [name]: target.value })}
      />
    </Choice>
  ));
  const filters = isNarrow ? <MobileHorizontalSlider>{choices}</MobileHorizontalSlider> : choices;
  return (
    <Bar $isNarrow={isNarrow}>
      <Search>
        <SearchBox placeholder={t("search_header")} delay={400} onSearch={(q) => setFilterOption({ q })} />
      </Search>
      {currentTab === "myTeamsTasksMembers" ? <AttributeFilter /> : filters}
    </Bar>
  );
}
