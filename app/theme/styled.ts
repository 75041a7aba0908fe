import type { AppTheme } from "./defaultTheme";

declare module "@emotion/react" {
  interface Theme extends AppTheme {}
}

/** Makes every styled element of the component screens. */
export { default } from "@emotion/styled";
