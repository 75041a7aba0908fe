/*
 * Starts a session as another member and hands the keys of the first session back on the way out.
 * The new session carries its origin, the member who began the switch, and leaving compares the
 * sent keys with that origin.
 */
import type { SwitchedSession } from "../../app/types/signIn.ts";
import { allow, memberOf, numberOf, routes } from "../http.ts";
import { hasLevel } from "../rights.ts";

/** Acting as another member. The member gets a session of the other one, and keeps their own for the way back. */
export const acting = routes((app) => {
  app.get("/su/:member/sessions/0", (c) => {
    const { organisation, sessions } = c.get("service");
    const member = memberOf(c);
    const current = c.get("session");
    const other = organisation.members.get(numberOf(c, "member"));
    allow(current && other?.status === "active");
    allow(member.managed.has(other.user_id) || hasLevel(member, "app"));
    // When one switch follows another, the first origin is passed on, so the way back leads to the
    // real member and not to the one in between.
    const { shared_key, session_key } = sessions.start(other, current.origin ?? member);
    const answer: SwitchedSession = { shared_key, session_key };
    // Only the first switch sends the original keys; during a later one the current session is
    // already a borrowed one.
    if (!current.origin) {
      answer.original_shared_key = current.shared_key;
      answer.original_session_key = current.session_key;
      answer.original_user_id = member.user_id;
    }
    return c.json(answer);
  });

  app.get("/exit/1/sessions/0", (c) => {
    const { sessions } = c.get("service");
    const current = c.get("session");
    const own = sessions.find(c.req.query("original_shared_key"), c.req.query("original_session_key"));
    // The keys must open a session of the very member who began the switch, so nobody can leave
    // into a third member's session.
    allow(current?.origin && own?.member === current.origin);
    const answer: SwitchedSession = { shared_key: own.shared_key, session_key: own.session_key };
    return c.json(answer);
  });
});
