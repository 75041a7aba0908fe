/*
 * Puts one page of the editor and the navigation buttons into a single scrolling area. The page
 * number selects which page is drawn, and that page receives only its own bundle of props. The
 * same number goes to the navigation, so the buttons fit the page above them.
 */
import styled from "app/theme/styled";
import type { Ref } from "react";
import InfoPart, { type InfoPartProps } from "../Details/InfoPart";
import FoldersComponent, { type FoldersProps } from "../Folders/FoldersComponent";
import MembersPart, { type MembersPartProps } from "../Invite/MembersPart";
import OptionsPart, { type OptionsPartProps } from "../Settings/OptionsPart";
import { ground } from "./layout";
import NavigationController, { type NavigationProps } from "./NavigationController";

/**
 * The repeated & raises the specificity of the picker rule, so that it wins over the picker
 * library's own styles.
 */
const ScrollableWrapper = styled.div({
  flex: 1,
  minHeight: 0,
  padding: "var(--space-4) var(--space-4) 45px",
  overflow: "hidden auto",
  background: ground,
  // The usual pale edge of fields is lost on grey.
  "--field-border": "1px solid #c9cdd2",
  fontSize: 14,
  outline: 0,
  // Pickers are beside fields and look like them.
  "&&& .MuiAutocomplete-inputRoot": {
    minHeight: "var(--control-height)",
    paddingBlock: 0,
    fontSize: "var(--field-text)",
  },
});

interface Pages {
  page: number;
  infoPartProps: InfoPartProps;
  foldersPartProps: FoldersProps;
  optionsPartProps: OptionsPartProps;
  membersPartProps: MembersPartProps;
}

/**
 * Any number other than 2, 3 or 4 leads to the details page. Only the chosen page is mounted, so
 * local state in a page is lost when the member leaves it.
 */
function EditorPageController({ page, ...props }: Pages) {
  if (page === 4) return <MembersPart {...props.membersPartProps} />;
  if (page === 3) return <OptionsPart {...props.optionsPartProps} />;
  if (page === 2) return <FoldersComponent {...props.foldersPartProps} />;
  return <InfoPart {...props.infoPartProps} />;
}

interface Props extends Pages {
  navigationControllerProps: NavigationProps;
  scrollRef: Ref<HTMLDivElement>;
}

export default function RoomEditor({ navigationControllerProps, scrollRef, ...pages }: Props) {
  // The tabIndex of -1 lets code focus this area through scrollRef without adding a stop for the
  // Tab key.
  return (
    <ScrollableWrapper ref={scrollRef} className="scrollableContainer" tabIndex={-1}>
      <EditorPageController {...pages} />
      <NavigationController page={pages.page} {...navigationControllerProps} />
    </ScrollableWrapper>
  );
}
