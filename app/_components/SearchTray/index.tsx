import { remoteRequestForms } from "app/_actions/formBuilderActions";
import { getSearchForms, setSearchTray } from "app/_actions/searchActions";
import Icon from "app/_components/elements/Icon";
import Button from "app/_components/FormElements/Button";
import { keepTabInTray } from "app/_helpers/keepTabInTray";
import { t } from "app/_helpers/translator";
import { DESKTOP, flags } from "app/_helpers/y/platform";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { type KeyboardEvent, useEffect, useRef } from "react";
import AdditionalInfo from "./Components/AdditionalInfo";
import AdvancedOptions from "./Components/AdvancedOptions";
import AutoSearchInput from "./Components/AutoSearchInput";
import FormSelect from "./Components/FormSelect";
import SearchHeader from "./Components/SearchHeader";
import SortOptions from "./Components/SortOptions";
import { SearchTrayContext, useSearchTray } from "./useSearchTray";

/** The closed tray is beside the window, and slides in from the right. */
const SearchTrayContainer = styled.div<{ $isOpen: boolean }>(
  {
    "--field-border": "1px solid var(--field-edge)",
    "--edge": "var(--space-5)",
    "--tick-height": "32px",
    position: "absolute",
    top: 0,
    left: 0,
    zIndex: 10,
    width: "min(600px, 100vw)",
    height: "100%",
    color: "var(--text)",
    fontSize: 14,
    transition: "transform 0.2s ease-out",
    "@media (prefers-reduced-motion: reduce)": { transition: "none" },
    "@media (max-width: 800px)": { "--edge": "var(--space-4)", "--tick-height": "40px" },
  },
  ({ $isOpen }) => $isOpen && { transform: "translateX(-100%)" },
);

/** The tab of a closed tray does not cover the buttons of a post. On phones the header's button is enough. */
const CloseTab = styled.button({
  position: "absolute",
  top: 57,
  left: -40,
  zIndex: 100000,
  width: 40,
  height: 48,
  padding: 0,
  border: 0,
  borderRadius: "var(--radius) 0 0 var(--radius)",
  background: "var(--theme-color-a)",
  boxShadow: "-2px 1px 4px rgb(20 30 40 / 16%)",
  color: "var(--theme-text-a)",
  fontSize: 16,
  cursor: "pointer",
  "&[aria-expanded=false]": { top: 120, "@media (max-width: 800px)": { display: "none" } },
});

/** The content of the tray. When the tray is closed, its controls cannot be reached once it has slid away. */
const SearchTrayBox = styled.div<{ $isOpen: boolean }>(
  {
    display: "flex",
    flexDirection: "column",
    height: "100%",
    boxShadow: "var(--shadow-high)",
    // A field that gets the keyboard is scrolled to between the two bars.
    scrollPadding: "60px 0 80px",
    // Organisations' styles find the box by the classes of the frame's panes. "&&" outweighs the frame's own rules.
    "&&": { position: "static", overflow: "hidden auto", border: 0, background: "var(--ground)" },
  },
  ({ $isOpen }) => !$isOpen && { visibility: "hidden", boxShadow: "none", transition: "visibility 0s 0.2s" },
);

const Content = styled.div({ flex: "1 0 auto", padding: "var(--space-4) var(--edge) var(--space-5)" });

const Foot = styled.div({
  position: "sticky",
  bottom: 0,
  zIndex: 3,
  flex: "none",
  padding: "var(--space-3) var(--edge)",
  borderTop: "1px solid var(--line)",
  background: "var(--ground)",
});

/** The newer search tray, for organisations that have chosen it. It stays as long as the page does. */
export default function SearchTrayView() {
  const dispatch = useAppDispatch();
  const { showTray, searchActivated } = useAppSelector(({ search }) => search);
  const hasForms = useAppSelector(({ forms }) => forms.forms.length > 0);
  const tray = useSearchTray();
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the forms that are there at first count
  useEffect(() => {
    if (hasForms) return;
    dispatch(remoteRequestForms());
    dispatch(getSearchForms());
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the form is looked at when the tray opens, and only then
  useEffect(() => {
    if (showTray) void tray.followForm();
  }, [showTray]);
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // If the tray's code arrives late, the member may be writing elsewhere by then.
    const { activeElement } = document;
    const isWriting = activeElement?.matches("input, textarea, [contenteditable]");
    if (showTray && !isWriting) {
      // The keyboard of a phone would cover half of the tray.
      const takesWords = flags.device === DESKTOP || activeElement?.matches(":focus-visible");
      const place = takesWords ? box.current?.querySelector<HTMLElement>("[role=combobox]") : box.current;
      place?.focus({ preventScroll: true });
    } else if (!showTray && box.current?.contains(document.activeElement)) {
      document.getElementById("searchIcon")?.focus();
    }
  }, [showTray]);
  const hearKey = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key === "Escape" && !event.defaultPrevented) dispatch(setSearchTray(false));
    keepTabInTray(event);
  };
  return (
    <SearchTrayContext value={tray}>
      <SearchTrayContainer id="searchTrayContainer" $isOpen={showTray}>
        {searchActivated && (
          <CloseTab
            type="button"
            className="tray-tab"
            aria-label={t("search_header")}
            aria-expanded={showTray}
            onClick={() => dispatch(setSearchTray(!showTray))}
          >
            <span id="searchTrayTabArrow" className={showTray ? "isOpen" : "isClosed"}>
              <Icon name={showTray ? "angles-right" : "angles-left"} />
            </span>
          </CloseTab>
        )}
        <SearchTrayBox className="trayBody scrollable" ref={box} tabIndex={-1} $isOpen={showTray} onKeyDown={hearKey}>
          <SearchHeader />
          <Content>
            <FormSelect />
            <AutoSearchInput />
            <SortOptions />
            <AdvancedOptions key={tray.state.resets} />
            <AdditionalInfo />
          </Content>
          <Foot>
            <Button
              type="button"
              className="button"
              onClick={tray.search}
              styles={{ minHeight: 40, margin: 0, fontSize: 14, textTransform: "none" }}
            >
              Search
            </Button>
          </Foot>
        </SearchTrayBox>
      </SearchTrayContainer>
    </SearchTrayContext>
  );
}
