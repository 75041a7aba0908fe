import type { AppSettings } from "app/types/appSettings";
import { translateThemeSettings } from "./utils";

/** The organisation's colour as custom properties of the page, for all style sheets. */
export function setPageColors(app_settings?: AppSettings): void {
  const { primary, primaryText } = translateThemeSettings({ app_settings }).color;
  const { style } = document.documentElement;
  style.setProperty("--theme-color-a", primary);
  style.setProperty("--theme-text-a", primaryText);
}
