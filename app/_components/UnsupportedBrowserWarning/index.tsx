/*
 * Tells the user that their browser cannot run the app and offers buttons that lead to the
 * download pages of others. The buttons are drawn from the `browsers` list, and each opens its
 * address through `openAddress`.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import { pressLook } from "app/_components/FormElements/looks";
import { openAddress } from "app/_helpers/addresses";
import styled from "app/theme/styled";

/**
 * To offer another browser, add an entry here. The title is also the React key, so it must be
 * unique, and `icon` must be a name in the "brands" family of the icon set.
 */
const browsers = [
  { title: "Microsoft Edge", icon: "edge", address: "https://www.microsoft.com/edge/download" },
  { title: "Google Chrome", icon: "chrome", address: "https://www.google.com/chrome/" },
  { title: "Mozilla Firefox", icon: "firefox-browser", address: "https://www.mozilla.org/firefox/new/" },
  { title: "Apple Safari", icon: "safari", address: "https://www.apple.com/safari/" },
];

const Row = styled.div({ display: "flex", flexWrap: "wrap", justifyContent: "center", margin: "var(--space-5) 0" });

const Choice = styled.button(pressLook, {
  padding: "var(--space-3)",
  border: 0,
  borderRadius: "var(--radius)",
  background: "none",
  color: "var(--text-soft)",
});

/**
 * `as const` keeps values such as "column" as literal types; as plain strings they would not fit
 * the types of CSS properties.
 */
const centred = {
  display: "flex",
  flexDirection: "column",
  alignItems: "center",
  justifyContent: "center",
  height: "100%",
  textAlign: "center",
} as const;

/** Shown in place of a screen that the browser cannot run. Its texts stay English: the phrases may not have loaded. */
export function UnsupportedBrowserWarning(_: { appIcon?: string }) {
  // `Icon` is hidden from screen readers, so each button carries its name in `aria-label`.
  return (
    <Container noShadow noMarginBottom styles={centred}>
      <img src={`${location.origin}/fullIcon/1/views`} width={120} height={120} alt="" />
      <Row>
        {browsers.map(({ title, icon, address }) => (
          <Choice
            key={title}
            type="button"
            title={title}
            aria-label={title}
            onClick={() => openAddress(address, "_system")}
          >
            <Icon family="brands" name={`${icon} fa-6x`} />
          </Choice>
        ))}
      </Row>
      <div>Your current browser isn't supported to run this app</div>
      <div>{"Try most recent versions of Edge, Chrome, Firefox or Safari "}</div>
      <div>Check the links above.</div>
    </Container>
  );
}

/**
 * The same component under both forms of import.
 */
export default UnsupportedBrowserWarning;
