/** The links of the plug-ins. Each opens in a different way; see the entries of the menu's category "Plug-ins". */
const links = [
  {
    id: "pl7",
    title: "Time Sheets",
    url: "/plugin-page.html?title=Time%20Sheets&plugin=pl7",
    deepLink: 1,
    bridgeAllowed: ["changeHash"],
  },
  { id: "pl8", title: "Lunch Menu", url: "/plugin-page.html?title=Lunch%20Menu&plugin=pl8", screenType: "modal" },
  {
    id: "pl9",
    title: "Shift Plan",
    url: "/plugin-page.html?title=Shift%20Plan&plugin=pl9",
    screenType: "full",
    sendSession: 1,
  },
  {
    id: "pl10",
    title: "Service Status",
    url: "/plugin-page.html?title=Service%20Status&plugin=pl10",
    screenType: "external",
    mobileType: "system",
  },
  { id: "pl11", title: "Library", url: "/plugin-page.html?title=Library&plugin=pl11", screenType: "replace" },
];

/** The script that the app's plug-ins add to the page, and the code that registers them. */
export const plugins = {
  inject_code: "",
  init_code: `for (const link of ${JSON.stringify(links)}) new ZELTO.PluginNavLink(link);`,
};
