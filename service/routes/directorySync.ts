/*
 * Keeps the organisation's directory record, which holds two lists: servers against which members
 * sign in, and syncs that refer to such a server by its id. Handlers reach the record through
 * directoryOf, which checks the asking member's level first, so no handler needs a check of its
 * own. A server has to be stored before its sync, because the sync carries the server's id. New
 * syncs start inactive and are switched on by a separate request.
 */
import type { AuthServer, DirectorySyncReply, SyncSetting } from "../../app/types/directorySync.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { hasLevel } from "../rights.ts";

function directoryOf(c: Request) {
  allow(hasLevel(memberOf(c), "app"));
  return c.get("service").organisation.directory;
}

/** The host "bad.test" refuses every connection, with a message of its own. */
const refusal = (host: unknown): DirectorySyncReply | undefined =>
  host === "bad.test"
    ? { invalid_ldap: 1, ldap_message: "Can't contact <b>bad.test</b><img src=x onerror=alert(1)>" }
    : undefined;

/**
 * Null and undefined become an empty string here, not the words "null" and "undefined".
 */
const textOf = (value: unknown) => String(value ?? "");

/** The search base of the directory. Several bases are sent as a JSON list. */
const baseOf = (text: string): string | string[] => (text.startsWith("[") ? JSON.parse(text) : text);

/**
 * Finds the sync that the path names, after the check in directoryOf. An unknown id is refused, so
 * callers can change the result directly: it is the stored object, not a copy.
 */
function settingOf(c: Request): SyncSetting {
  const id = numberOf(c, "id");
  const setting = directoryOf(c).sync_settings.find((each) => each.sync_setting_id === id);
  allow(setting);
  return setting;
}

/** The settings by which members of the organisation's directory sign in and are copied into the app. */
export const directorySync = routes((app) => {
  app.get("/sync_auth_settings", (c) => c.json(directoryOf(c)));

  app.on(["POST", "PUT"], "/auth/1/sync_auth_settings", (c) => {
    // This comes before the test of the host, so that members without the needed level are turned
    // away first.
    const { auth_settings } = directoryOf(c);
    const { name, ldap_host, ldap_port, dn_user, search_domain_base, server_id } = c.get("body");
    const refused = refusal(ldap_host);
    if (refused) return c.json(refused);
    const changes = {
      name: textOf(name),
      settings_hidden: {
        ldap_host: textOf(ldap_host),
        ldap_port: Number(ldap_port),
        dn_user: textOf(dn_user),
        search_domain_base: baseOf(textOf(search_domain_base)),
      },
    };
    if (c.req.method === "PUT") {
      const server = auth_settings.find((each) => each.server_id === Number(server_id));
      allow(server);
      // The id, type and user count of the server stay, but settings_hidden is replaced as a
      // whole.
      Object.assign(server, changes);
      return c.json({ server_id: server.server_id });
    }
    // Ids follow the length of the list: after two servers the next one gets 3. They stay unique
    // as long as no server is taken out of the list.
    const server: AuthServer = { server_id: auth_settings.length + 1, type: "ldap", user_count: 0, ...changes };
    auth_settings.push(server);
    return c.json({ server_id: server.server_id });
  });

  app.on(["POST", "PUT"], "/sync/1/sync_auth_settings", (c) => {
    const { sync_settings } = directoryOf(c);
    const { ad_host, ad_port, base_dn, username, auth_server_id } = c.get("body");
    const refused = refusal(ad_host);
    if (refused) return c.json(refused);
    const server = Number(auth_server_id);
    const main_settings = {
      ad_host: textOf(ad_host),
      ad_port: Number(ad_port),
      base_dn: textOf(base_dn),
      username: textOf(username),
      zelto_server_id: server,
    };
    // A change does not name its setting, but each server has only one.
    let setting = sync_settings.find((each) => each.main_settings?.zelto_server_id === server);
    if (c.req.method === "PUT") {
      allow(setting);
      // Replaces the connection only. Whether the sync is active and which attributes it maps stay
      // as they were.
      setting.main_settings = main_settings;
    } else {
      if (setting) refuse(400, "This server has a sync already.");
      setting = {
        sync_setting_id: sync_settings.length + 1,
        name: "",
        type: "ldap",
        active: 0,
        last_time_run: "",
        main_settings,
        user_attributes: [],
      };
      sync_settings.push(setting);
    }
    return c.json({ sync_setting_id: setting.sync_setting_id, sync_settings });
  });

  app.put("/activate_sync/1/sync_auth_settings/:id", (c) => {
    settingOf(c).active = 1;
    return c.json({});
  });

  app.delete("/sync/1/sync_auth_settings/:id", (c) => {
    // The setting stays in the list with its mappings and can be activated again. New ids depend
    // on the list's length, so taking an entry out could make an id appear twice.
    settingOf(c).active = 0;
    return c.json({});
  });

  app.on(["POST", "DELETE"], "/user_attributes/1/sync_auth_settings/:id", (c) => {
    const setting = settingOf(c);
    const { ad_field_name, zelto_field_name } = c.get("body");
    const mapping = { ad_field_name: textOf(ad_field_name), zelto_field_name: textOf(zelto_field_name) };
    if (!mapping.ad_field_name || !mapping.zelto_field_name) refuse(400, "Please name an attribute and a field.");
    // Each field can be filled from one attribute only.
    const others = (setting.user_attributes ?? []).filter((each) => each.zelto_field_name !== mapping.zelto_field_name);
    // The field alone decides which mapping is replaced or removed. If "mail" fills "email" and a
    // POST maps "work" to "email", only the second remains; a DELETE for "email" leaves neither.
    setting.user_attributes = c.req.method === "POST" ? [...others, mapping] : others;
    const rest = directoryOf(c).sync_settings.filter((each) => each !== setting);
    // The changed setting comes first in the answer, while the stored order stays the same.
    return c.json({ sync_settings: [setting, ...rest] });
  });
});
