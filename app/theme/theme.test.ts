// @vitest-environment jsdom
import { expect, test } from "vitest";
import { DEFAULT_THEME } from "./defaultTheme";
import { translateThemeSettings } from "./utils";

// Checks that only "#" with six digits is kept as the colour, and that its brightness picks the
// text: #808080 gets dark text, the slightly darker #7d7d7d white.
test.each([
  [undefined, "#268fce", "#FFF"],
  ["#FFFFFF", "#FFFFFF", "#333"],
  ["#808080", "#808080", "#333"],
  ["#7d7d7d", "#7d7d7d", "#FFF"],
  ["#fff", "#268fce", "#FFF"],
  ["red;background:url(x)", "#268fce", "#FFF"],
])("the colour %s gives %s with text in %s", (theme_color_a, primary, primaryText) => {
  const theme = translateThemeSettings({ app_settings: { theme_color_a } });
  expect(theme).toEqual({ ...DEFAULT_THEME, color: { ...DEFAULT_THEME.color, primary, primaryText } });
  // The defaults are shared, so a theme must be a copy.
  expect(DEFAULT_THEME.color).not.toHaveProperty("primary");
});
