import { ThemeContext } from "@emotion/react";
import { useContext } from "react";
import type { AppTheme } from "./defaultTheme";
import { translateThemeSettings } from "./utils";

/** The theme of the component root, or one made from the app's settings if no root provides it. */
export function useAppTheme(): AppTheme {
  const provided = useContext(ThemeContext) as Partial<AppTheme>;
  return provided.color ? (provided as AppTheme) : translateThemeSettings({ app_settings: ZELTO.appSettings });
}
