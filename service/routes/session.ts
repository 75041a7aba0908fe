import phrases from "../data/phrases.json" with { type: "json" };
import { memberOf, routes } from "../http.ts";

/** Signing in and out. A refused sign-in is an ordinary answer: 401 would restart the page. */
export const session = routes((app) => {
  app.post("/login", (c) => {
    const service = c.get("service");
    const { username, password } = c.get("body");
    const asked = String(username).toLowerCase();
    const member = [...service.organisation.members.values()].find(
      ({ alias, email }) => alias === asked || email === asked,
    );
    if (member?.status !== "active" || member.provider !== "local" || member.password !== password) {
      const isFirstStep = service.settingsPatch.hide_password_field === 1 && !password;
      return c.json({ params: { error_msg: phrases[isFirstStep ? "enter_password" : "enter_valid_username"] } });
    }
    const { shared_key, session_key } = service.sessions.start(member);
    return c.json({ auth_info: { shared_key, session_key } });
  });

  app.delete("/login", (c) => {
    memberOf(c);
    const ended = c.get("session");
    if (ended) c.get("service").sessions.end(ended);
    return c.json({});
  });
});
