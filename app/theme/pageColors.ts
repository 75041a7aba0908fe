import { getTextColorFromColor } from "app/_helpers/y/format";
import { theme_color_a_default } from "app/_helpers/y/platform";

/** The organisation's colour as custom properties of the page, for all style sheets. */
export function setPageColors(themeColor = theme_color_a_default): void {
  const colour = /^#[\da-f]{6}$/i.test(themeColor) ? themeColor : theme_color_a_default;
  const { style } = document.documentElement;
  style.setProperty("--theme-color-a", colour);
  style.setProperty("--theme-text-a", getTextColorFromColor(colour));
}
