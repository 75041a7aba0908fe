import { ThemeProvider as StylingTheme } from "@emotion/react";
import { createTheme, ThemeProvider as KitTheme, THEME_ID } from "@mui/material/styles";
import { type ReactNode, useMemo } from "react";
import type { AppTheme } from "./defaultTheme";
import { useAppTheme } from "./useAppTheme";

interface Props {
  /** Left out: the theme around it, or the one of the app's settings. */
  theme?: AppTheme;
  children: ReactNode;
}

/**
 * Stands at the root of a component screen. The control kit reads its theme from the same context as our own styled
 * elements, so it gets one under its own name: without it the kit would take our record for its own and fail.
 */
export function ThemeProvider({ theme, children }: Props) {
  const around = useAppTheme();
  const chosen = theme ?? around;
  const { primary, primaryText } = chosen.color;
  const kit = useMemo(
    () =>
      createTheme({
        palette: { primary: { main: primary, contrastText: primaryText } },
        typography: { fontFamily: "var(--font)", fontSize: 14 },
        shape: { borderRadius: 5 },
        motion: { reducedMotion: "system" },
      }),
    [primary, primaryText],
  );
  return (
    <KitTheme theme={{ [THEME_ID]: kit }}>
      <StylingTheme theme={chosen}>{children}</StylingTheme>
    </KitTheme>
  );
}
