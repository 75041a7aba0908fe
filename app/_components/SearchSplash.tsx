import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";

const Splash = styled.div({
  display: "flex",
  flexDirection: "column",
  alignItems: "center",
  justifyContent: "center",
  gap: "var(--space-4)",
  height: "100%",
  padding: "var(--space-4)",
  color: "var(--text-soft)",
  textAlign: "center",
});

/** Shown beside the results of a search until one of them is opened. */
export default function SearchSplash() {
  return (
    <Splash className="search-splash">
      <Icon name="magnifying-glass fa-2x" />
      <h2>Click on a search result to view here</h2>
    </Splash>
  );
}
