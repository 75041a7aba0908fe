/*
 * Serves two HTML pages with tables, one of members and one of groups, and the font that both use.
 * Each route collects its rows and hands them to a common function, which checks the session and
 * the level before it builds the page. The font is read once, when the module is loaded, so a
 * missing font file stops the import and not just a request.
 */
import { readFileSync } from "node:fs";
import { html } from "hono/html";
import { allow, type Request, routes } from "../http.ts";
import { hasLevel } from "../rights.ts";

/**
 * The routes and the style sheet's font address both use this prefix, so they move together.
 */
const base = "/plugincore/index.php/plugins";

/** The font of the client, because these pages are shown inside it. */
const font = readFileSync(
  new URL("../../node_modules/@fontsource-variable/inter/files/inter-latin-wght-normal.woff2", import.meta.url),
);

/**
 * A page of the maker's own service with a table. It is for administrators, who send their shared key in the address.
 */
function page(c: Request, title: string, heads: string[], rows: unknown[][]) {
  const member = c.get("service").sessions.findByShared(c.req.query("shared_key"))?.member;
  // An unknown key gives no member and is refused like a level that is too low.
  allow(member && hasLevel(member, "team"));
  // The html helper escapes plain text such as names, but inserts nested html templates as markup.
  // Rows and cells must therefore stay templates and not become joined strings.
  return c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${title}</title>
    <style>
      @font-face { font-family: Inter; font-weight: 100 900; src: url("${base}/inter.woff2"); }
      body { margin: 0; padding: 20px; color: #26292d; font: 14px/1.4 Inter, system-ui, sans-serif; }
      h1 { margin: 0 0 16px; font-size: 16px; }
      table { width: 100%; border-collapse: collapse; }
      th { color: #5d646b; font-size: 12px; text-align: left; }
      :is(th, td) { padding: 8px 8px 8px 0; border-bottom: 1px solid #dfe2e6; overflow-wrap: anywhere; }
      :is(th, td):last-child { padding-right: 0; white-space: nowrap; }
    </style>
  </head>
  <body>
    <h1>${title}</h1>
    <table>
      <thead><tr>${heads.map((head) => html`<th>${head}</th>`)}</tr></thead>
      <tbody>${rows.map((row) => html`<tr>${row.map((cell) => html`<td>${cell}</td>`)}</tr>`)}</tbody>
    </table>
  </body>
</html>`);
}

/** The maker's own pages about an organisation's members. */
export const memberPlugins = routes((app) => {
  // The style sheet asks for the font without a shared_key, so this route cannot go through the
  // check in page.
  app.get(`${base}/inter.woff2`, (c) => c.body(font, 200, { "content-type": "font/woff2" }));

  app.get(`${base}/user_management/query_users_notification_settings.php`, (c) => {
    // The table stops after the first 40 members in the order of the map, whatever their status.
    const members = [...c.get("service").organisation.members.values()].slice(0, 40);
    const rows = members.map((member) => [member.display_user_name, member.email, member.status]);
    // Headings and cells match by position only, so a new column needs a change in both lists.
    return page(c, "Members", ["Name", "Email address", "Status"], rows);
  });

  app.get(`${base}/zelto_group_mgmt/groups_to_loops.html`, (c) => {
    const groups = [...c.get("service").organisation.groups.values()].filter((group) => !group.system_group);
    const rows = groups.map(({ group_name, external_managed }) => [group_name, external_managed ? "Directory" : "App"]);
    return page(c, "Groups", ["Group", "Looked after by"], rows);
  });
});
