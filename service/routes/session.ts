/*
 * Handles signing in and out, resetting a password and claiming an employee's account. Members are
 * looked up with accountOf from the name that was typed, and a successful sign-in or claim ends in
 * startSession, which gives the client its two keys. A reset takes two requests that share a
 * token: the first stores it and puts a link in the outbox, the second uses it up and sets the
 * password. A claim creates the member first and then links the employee record to it.
 */
import { randomBytes } from "node:crypto";
import type { AccountState, AuthServer, SessionKeys, SignInAnswer } from "../../app/types/signIn.ts";
import { accountOf, isGoodPassword, openAccount } from "../accounts.ts";
import phrases from "../data/phrases.json" with { type: "json" };
import { memberOf, type Request, routes } from "../http.ts";
import type { MemberRecord } from "../records.ts";

/**
 * The sign-in pages use this too and hand the same two keys over in a link or as cookies.
 */
export function startSession(c: Request, member: MemberRecord): SessionKeys {
  const { shared_key, session_key } = c.get("service").sessions.start(member);
  return { session_key, shared_key };
}

/** Signing in and out. Refusals have the status 200, because 401 would reload the page. */
export const session = routes((app) => {
  /**
   * Names the server that checks an account's password. For an unknown name the answer is the same as for a local
   * account.
   */
  app.get("/auth_servers/1/login", (c) => {
    const member = accountOf(c.get("service").organisation, c.req.query("usercheck"));
    const auth_servers: AuthServer[] = [];
    if (member && member.provider !== "local") {
      const { provider: type, webViewCapable } = member;
      // An undefined webViewCapable is left out of the settings, whereas false is sent.
      auth_servers.push({ type, settings: webViewCapable === undefined ? {} : { webViewCapable } });
    }
    return c.json({ auth_servers });
  });

  app.post("/login", (c) => {
    const service = c.get("service");
    const { username, password } = c.get("body");
    const member = accountOf(service.organisation, username);
    let answer: SignInAnswer;
    if (member?.status === "active" && member.provider === "local" && member.password === password) {
      answer = { auth_info: startSession(c, member) };
    } else {
      // Where the client hides the password field, its first request carries just a name. The
      // answer then asks for the password, whether or not the account exists.
      const isFirstStep = service.settingsPatch.hide_password_field === 1 && !password;
      answer = { params: { error_msg: phrases[isFirstStep ? "enter_password" : "enter_valid_username"] } };
    }
    return c.json(answer);
  });

  /** Mails a link for a new password. */
  app.get("/login", (c) => {
    const { organisation, outbox } = c.get("service");
    const member = accountOf(organisation, c.req.query("reset_request"));
    // Accounts of another provider get its name back, and no token is made for them.
    if (member && member.provider !== "local") return c.json({ exists: member.provider });
    if (member) {
      // Twelve random bytes make 24 hexadecimal digits. The user_id is stored with the token so
      // that the PUT route can tell whether the token belongs to the account it is sent with.
      const token = randomBytes(12).toString("hex");
      organisation.passwordTokens.set(token, { token, user_id: member.user_id, used: false });
      const link = `/?username=${encodeURIComponent(member.alias)}&pw_token=${token}`;
      outbox.push({ kind: "password reset", to: member.email, link });
    }
    // An unknown name gets the same answer as a local account; there is just no mail for it.
    return c.json({ exists: "local" });
  });

  app.put("/login", (c) => {
    const { organisation } = c.get("service");
    const { username, password, pw_token } = c.get("body");
    const member = accountOf(organisation, username);
    const token = organisation.passwordTokens.get(String(pw_token));
    if (!member || !token || token.used || token.user_id !== member.user_id) return c.json({ token_mismatch: true });
    // An unsuitable password is turned down before the token is marked as used, so the same link
    // still works for another try.
    if (!isGoodPassword(password)) return c.json({ errors: true });
    token.used = true;
    member.password = String(password);
    return c.json({});
  });

  app.delete("/login", (c) => {
    memberOf(c);
    const ended = c.get("session");
    if (ended) c.get("service").sessions.end(ended);
    return c.json({});
  });

  /**
   * The state of an account. Employees are also found by their employee id, and some have not claimed their account
   * yet.
   */
  app.get("/verifyjoinnow", (c) => {
    const { organisation } = c.get("service");
    const asked = c.req.query("usernameInput") ?? "";
    const member = accountOf(organisation, asked);
    let userClaimed: AccountState = "userNotFound";
    // An account goes before the list of employees, so unclaimedUser means that accountOf found
    // nobody but the employee ID is known. The ID is compared trimmed and in capitals: " ab12 " is
    // looked up as AB12.
    if (member) userClaimed = member.provider === "local" ? "localUser" : "ssoUser";
    else if (organisation.employees.has(asked.trim().toUpperCase())) userClaimed = "unclaimedUser";
    return c.json({ userClaimed });
  });

  app.post("/verifyjoinnow", (c) => {
    const { organisation, clock } = c.get("service");
    const { employee_id, date_of_birth, email, password1, password2 } = c.get("body");
    const employee = organisation.employees.get(String(employee_id).trim().toUpperCase());
    // A user_id on the employee record marks a claimed account. A second claim gets the same
    // answer as a wrong ID or date.
    if (!employee || employee.user_id || employee.date_of_birth !== date_of_birth) {
      return c.json({ verifyError: "The employee ID and the date of birth do not match an unclaimed account." });
    }
    const account = { name: employee.name, email, password: password1, repeated: password2 };
    const member = openAccount(organisation, account, clock.now());
    // openAccount returns a text when it refuses. The employee is linked only after this check, so
    // a failed attempt leaves the record unclaimed.
    if (typeof member === "string") return c.json({ verifyError: member });
    employee.user_id = member.user_id;
    return c.json(startSession(c, member));
  });
});
