/** The measures and colours that component screens share, without the organisation's own colour. */
export const DEFAULT_THEME = {
  color: {
    /**
     * The colours behind initials: the same twelve, in the same order, as in the classes cBG1 to cBG12 of the classic
     * screens.
     */
    indexedBackgrounds: [
      "#FFCA30",
      "#CF2472",
      "#16A086",
      "#F5735D",
      "#A489C0",
      "#6D9A35",
      "#00588F",
      "#F68028",
      "#5F3577",
      "#003F2E",
      "#012851",
      "#67BCDA",
    ],
  },
  dimensions: {
    headerHeight: "3.375rem",
    lockedSidebarWidth: "17.5rem",
    unlockedSidebarWidth: "3.25rem",
  },
  shadow: {
    header: "0px 2px 4px -1px rgba(0,0,0,0.2), 0px 4px 5px 0px rgba(0,0,0,0.14), 0px 1px 10px 0px rgba(0,0,0,0.12);",
  },
  mediaBreakpoints: { mobile: "(max-width: 640px)" },
};

type DefaultTheme = typeof DEFAULT_THEME;

export interface AppTheme extends DefaultTheme {
  color: DefaultTheme["color"] & {
    /** The organisation's colour. */
    primary: string;
    /** The colour of text on it. */
    primaryText: string;
  };
}
