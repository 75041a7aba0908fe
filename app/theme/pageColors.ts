import type { AppSettings } from "app/types/appSettings";
import { translateThemeSettings } from "./utils";

/** The organisation's colour, and the colour of text on it, as custom properties for the style sheets. */
export function themeProperties(app_settings?: AppSettings): Record<`--${string}`, string> {
  const { primary, primaryText } = translateThemeSettings({ app_settings }).color;
  return { "--theme-color-a": primary, "--theme-text-a": primaryText };
}

export function setPageColors(app_settings?: AppSettings): void {
  for (const [name, value] of Object.entries(themeProperties(app_settings))) {
    document.documentElement.style.setProperty(name, value);
  }
}
