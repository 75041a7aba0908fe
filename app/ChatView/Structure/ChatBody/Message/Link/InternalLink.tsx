/*
 * Draws a link as a pill with the app's icon and one line of text, cut with an ellipsis when too
 * long. The path stands in while the text is loading or empty.
 */
import styled from "app/theme/styled";

const Pill = styled.a({
  display: "inline-flex",
  alignItems: "center",
  gap: 6,
  maxWidth: "100%",
  boxSizing: "border-box",
  padding: "0 10px 0 6px",
  borderRadius: 12,
  background: "var(--theme-color-a-soft)",
  color: "var(--theme-ink-a)",
  textDecoration: "none",
  verticalAlign: "bottom",
  cursor: "pointer",
  ":hover": { textDecoration: "underline" },
  "& > img": { flex: "none", borderRadius: 3 },
  "& > span": { minWidth: 0, overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" },
});

interface Props {
  pathName: string;
  /** Shown in place of the path once it is known. */
  text?: string;
  loading?: boolean;
}

/** A link to a page of the app. */
export function InternalLink({ pathName, text = "", loading = false }: Props) {
  // Read once per draw, without subscribing to the store. An icon address ending in "logo.png"
  // becomes "logo_15x15.png"; one without ".png" is used unchanged.
  const { app_icon_url = "" } = ZELTO.store.getState().appSettings.app_settings;
  return (
    <Pill href={pathName} className="appLink">
      <img src={app_icon_url.replace(".png", "_15x15.png")} width={15} height={15} alt="" />
      <span>{loading || !text ? pathName : text}</span>
    </Pill>
  );
}
