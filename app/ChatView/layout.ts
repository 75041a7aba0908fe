import { DEFAULT_THEME } from "app/theme/defaultTheme";

/** The phone layout, in style records. */
export const onPhone = `@media ${DEFAULT_THEME.mediaBreakpoints.mobile}`;

/** Print, in style records: nothing scrolls on paper, and no button does anything. */
export const onPaper = "@media print";
