import type { DirectorySyncSettings } from "../../app/types/directorySync.ts";

/** The organisation's own directory, and one that is managed elsewhere. */
export const createDirectory = (): DirectorySyncSettings => ({
  auth_settings: [
    {
      server_id: 1,
      name: "Head office",
      type: "ldap",
      user_count: 34,
      settings_hidden: {
        ldap_host: "ldap.acme.test",
        ldap_port: 636,
        dn_user: "cn=reader,dc=acme,dc=test",
        search_domain_base: ["ou=Oslo,dc=acme,dc=test", "ou=Lyon,dc=acme,dc=test"],
      },
    },
    { server_id: 2, name: "", type: "google", user_count: 0, settings_hidden: {} },
  ],
  sync_settings: [
    {
      sync_setting_id: 1,
      name: "",
      type: "ldap",
      active: 1,
      last_time_run: "today, 04:00",
      main_settings: {
        ad_host: "ldap.acme.test",
        ad_port: 636,
        base_dn: "dc=acme,dc=test",
        username: "sync",
        zelto_server_id: 1,
      },
      user_attributes: [
        { ad_field_name: "physicalDeliveryOfficeName", zelto_field_name: "city" },
        { ad_field_name: "department", zelto_field_name: "department" },
      ],
    },
  ],
});
