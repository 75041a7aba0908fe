import { ThemeProvider as StylingTheme } from "@emotion/react";
import { createTheme, ThemeProvider as KitTheme, THEME_ID } from "@mui/material/styles";
import { type ReactNode, useMemo } from "react";
import type { AppTheme } from "./defaultTheme";
import { useAppTheme } from "./useAppTheme";

interface Props {
  /** If left out, the theme of the surrounding component is used, or else that of the app's settings. */
  theme?: AppTheme;
  children: ReactNode;
}

/**
 * Provides the theme at the root of a component screen. The library of controls reads its theme from the same context
 * as our own styled elements, so it gets one under its own name: otherwise it would read our record and fail.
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
