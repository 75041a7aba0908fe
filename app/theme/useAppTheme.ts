import { ThemeContext } from "@emotion/react";
import { useContext } from "react";
import type { AppTheme } from "./defaultTheme";
import { translateThemeSettings } from "./utils";

/** The theme of the component root; worked out from the app's settings where no root provides one. */
export function useAppTheme(): AppTheme {
  const provided = useContext(ThemeContext) as Partial<AppTheme>;
  return provided.color ? (provided as AppTheme) : translateThemeSettings({ app_settings: ZELTO.appSettings });
}
