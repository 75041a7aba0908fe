/*
 * Draws the top of the tray: a bar with a title and a cross, and below it a row with a heading and
 * the button that clears. Both crosses call the same exitSearch, which dispatches exitSearchTray,
 * drops a search that is still waiting and empties the filters. Clearing also empties them and
 * drops the waiting search, but then goes to "/search". The actions come from the tray's context,
 * so the header throws outside its provider.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useTray } from "../useSearchTray";

/** The bar stays while the filters scroll below it. */
const Bar = styled.div({
  position: "sticky",
  top: 0,
  zIndex: 3,
  display: "flex",
  flex: "none",
  alignItems: "center",
  justifyContent: "space-between",
  height: 45,
  paddingLeft: "var(--edge)",
  background: "var(--menu-ground)",
  color: "#fff",
});

const Title = styled.h2({ margin: 0, fontSize: 16, fontWeight: 600 });

const Intro = styled.div({
  display: "flex",
  flex: "none",
  gap: "var(--space-3)",
  alignItems: "center",
  minHeight: 50,
  padding: "0 var(--edge)",
  borderBottom: "1px solid var(--line)",
  background: "#ebecf0",
});

/**
 * Takes the free width, which keeps the clear button at the right edge; minWidth 0 lets the
 * heading shrink.
 */
const Heading = styled.h3({ flex: 1, minWidth: 0, margin: 0, fontSize: 16, fontWeight: 600 });

const IconButton = styled.button({
  flex: "none",
  width: 40,
  height: 40,
  padding: 0,
  border: 0,
  background: "none",
  color: "inherit",
  fontSize: 18,
  cursor: "pointer",
});

/**
 * As high as the bar, 45, so the cross can be pressed over the bar's full height.
 */
const Close = styled(IconButton)({ width: 50, height: 45, fontSize: 26 });

/** The cross is in line with the edge, while the area for the finger reaches beyond it. */
const PhoneClose = styled(IconButton)({
  display: "none",
  marginLeft: -10,
  color: "var(--text-soft)",
  "@media (max-width: 800px)": { display: "block" },
});

const Clear = styled.button({
  minHeight: 40,
  padding: 0,
  border: 0,
  background: "none",
  color: "var(--text-soft)",
  fontSize: 14,
  textDecoration: "underline",
  textUnderlineOffset: 3,
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
});

export default function SearchHeader() {
  // The tray's tab and the Escape key only hide the tray and keep its filters; exitSearch loses
  // them.
  const { exitSearch, clearSearchHandler } = useTray();
  return (
    <>
      <Bar>
        <Title>{t("search_header")}</Title>
        <Close type="button" aria-label={t("cancel_send")} onClick={exitSearch}>
          ×
        </Close>
      </Bar>
      <Intro className="search-header">
        <PhoneClose type="button" aria-label={t("cancel_send")} onClick={exitSearch}>
          <Icon name="xmark" />
        </PhoneClose>
        <Heading className="main-heading">{t("search_subtitle_plain_text")}</Heading>
        <Clear type="button" className="clear-search" onClick={clearSearchHandler}>
          {t("clear")}
        </Clear>
      </Intro>
    </>
  );
}
