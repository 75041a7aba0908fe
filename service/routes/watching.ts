import { allow, memberOf, type Request, routes, tell } from "../http.ts";
import type { AtomRecord, MemberRecord } from "../records.ts";
import { postOf } from "./posts.ts";

/** Stores that the member has finished an attachment. The open post is told and checks its requirements again. */
export function finish(c: Request, member: MemberRecord, atom: AtomRecord): void {
  if (atom.completed_by.has(member.user_id)) return;
  atom.completed_by.add(member.user_id);
  tell(c, member, "scorm_completed");
}

/** Stores how much of a video a member has watched. Each report has the total. */
export const watching = routes((app) => {
  app.get("/track_user_view_time/0/videos", (c) => {
    const member = memberOf(c);
    const [seconds = 0, user_id, atom_id = 0, duration = 0] = [
      "seconds_watched",
      "user_id",
      "atom_id",
      "video_duration",
    ].map((name) => Number(c.req.query(name)));
    const atom = c.get("service").organisation.atoms.get(atom_id);
    allow(atom && user_id === member.user_id && postOf(c, atom.post_id));
    atom.watched.set(member.user_id, Math.max(seconds, atom.watched.get(member.user_id) ?? 0));
    if (duration > 0 && seconds >= duration) finish(c, member, atom);
    return c.json({});
  });
});
