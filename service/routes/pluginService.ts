/*
 * Lets visitors without a session find their organisation's apps, open an account or ask for
 * access. The first answers from a table, the second goes on to start a session, and the last
 * leaves a message in the outbox.
 */
import { openAccount } from "../accounts.ts";
import { routes } from "../http.ts";
import { startSession } from "./session.ts";

/** The maker's own service, which has the list of all organisations' apps. */
export const pluginService = routes((app) => {
  const base = "/plugincore/index.php/plugins/zzz_test_playground";

  app.get(`${base}/login_router`, (c) => {
    // Trimmed and in lower case, as the keys of the table must be. An unknown address gives an
    // empty list.
    const address = (c.req.query("input") ?? "").trim().toLowerCase();
    return c.json({ sites: c.get("service").organisation.appSites.get(address) ?? [] });
  });

  app.post(`${base}/public_user_create`, (c) => {
    const { organisation, clock } = c.get("service");
    const { email, pw1, pw2 } = c.get("body");
    const member = openAccount(organisation, { email, password: pw1, repeated: pw2 }, clock.now());
    // A text from openAccount is the reason for failure, and no session is started then.
    return c.json(typeof member === "string" ? { error: member } : { new_user_info: startSession(c, member) });
  });

  app.post(`${base}/contact_us_app`, (c) => {
    const { brevanta_native: _marker, email, name, helpWords } = c.get("body");
    c.get("service").outbox.push({ kind: "access request", to: "the maker", email, name, helpWords });
    return c.json({});
  });
});
