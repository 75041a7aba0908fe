/** What the app's plug-ins put into the page, and the code that announces them. */
export const plugins = {
  inject_code: "",
  init_code: 'new ZELTO.PluginNavLink({ id: "pl7", title: "Time Sheets", url: "/plugin-page.html" });',
};
