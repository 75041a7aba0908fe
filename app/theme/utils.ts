import { getContrast, hexToRGB } from "app/_helpers/y/format";
import { theme_color_a_default } from "app/_helpers/y/platform";
import type { AppSettings } from "app/types/appSettings";
import { type AppTheme, DEFAULT_THEME } from "./defaultTheme";

export { getContrast, hexToRGB };

/**
 * The theme of a component root, from anything that holds the app's settings. The default colour replaces a setting
 * that is missing or is not "#" with six digits: the colour of text could not be chosen for others.
 */
export function translateThemeSettings({ app_settings }: { app_settings?: AppSettings }): AppTheme {
  const { theme_color_a = "" } = app_settings ?? {};
  const primary = /^#[\da-f]{6}$/i.test(theme_color_a) ? theme_color_a : theme_color_a_default;
  const primaryText = getContrast(hexToRGB(primary));
  return { ...DEFAULT_THEME, color: { ...DEFAULT_THEME.color, primary, primaryText } };
}
