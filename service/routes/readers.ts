/** The readers of a post, and its history. */
import { memberOf, numberOf, type Request, routes } from "../http.ts";
import type { Organisation } from "../organisation.ts";
import { presentHistory } from "../present/history.ts";
import { shownNameOf } from "../present/people.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { managedPostOf } from "./attendees.ts";
import { postOf } from "./posts.ts";

/** The time at which each reader saw the post last. Members who have commented on it or like it count as readers. */
function readingOf(organisation: Organisation, post: PostRecord): Map<number, number> {
  const times = new Map([...post.liked_by].map((user_id) => [user_id, post.created]));
  for (const { post_id, user_id, created } of organisation.comments.values())
    if (post_id === post.post_id) times.set(user_id, Math.max(created, times.get(user_id) ?? 0));
  for (const [user_id, time] of post.viewed_at) times.set(user_id, time);
  times.delete(post.user_id);
  return times;
}

const named = (members: MemberRecord[]) => members.map((member) => ({ u: member.user_id, n: shownNameOf(member) }));

const membersOf = ({ members }: Organisation, ids: Iterable<number>): MemberRecord[] =>
  [...ids].flatMap((id) => members.get(id) ?? []);

/** The most readers in an answer. Longer lists are mailed as a table. */
const longest = 99;

export const readers = routes((app) => {
  app.get("/posts/:post/history", (c) =>
    c.json({ history: presentHistory(c.get("service").organisation, memberOf(c), postOf(c)) }),
  );

  /** The latest readers first; `after_user` is the first one in the list who read the post before the edit. */
  app.get("/who_viewed/:post", (c) => {
    const { organisation } = c.get("service");
    const { since = 0, edit = 0 } = c.req.query();
    const views = [...readingOf(organisation, postOf(c))]
      .filter(([, time]) => time >= Number(since))
      .sort(([, one], [, other]) => other - one);
    const after_user = views.find(([, time]) => time < Number(edit))?.[0] ?? 0;
    const members = membersOf(
      organisation,
      views.map(([user_id]) => user_id),
    );
    return c.json({ views: named(members.slice(0, longest)), after_user, total: members.length });
  });

  /** Everybody in the room who may read the post and has not. */
  const unreadBy = (organisation: Organisation, post: PostRecord, since: number): MemberRecord[] => {
    const times = readingOf(organisation, post);
    return membersOf(organisation, organisation.rooms.get(post.loop_id)?.members ?? []).filter(
      (member) =>
        member.user_id !== post.user_id &&
        !((times.get(member.user_id) ?? -1) >= since) &&
        maySee(organisation, member, post),
    );
  };

  app.get("/unread/0/who_viewed/:post", (c) => {
    const members = unreadBy(c.get("service").organisation, postOf(c), Number(c.req.query("since") ?? 0));
    return c.json({ views: named(members.slice(0, longest)), after_user: 0, total: members.length });
  });

  app.get("/all/0/who_viewed/:post", (c) => {
    const { post_id, title } = postOf(c);
    c.get("service").outbox.push({ kind: "viewers", to: c.req.query("send_to") ?? "", post_id, title });
    return c.json({});
  });

  app.post("/renotify/:post/notifications/:comment", (c) => {
    const { organisation, outbox } = c.get("service");
    const post = managedPostOf(c);
    const comment = organisation.comments.get(numberOf(c, "comment"));
    for (const { email, status } of unreadBy(organisation, post, comment?.created ?? post.created))
      if (status === "active")
        outbox.push({ kind: "unread post", to: email, post_id: post.post_id, title: post.title });
    return c.json({});
  });

  /** The members who accepted a policy while one of its versions was valid, or those who did not. */
  const membersWho = (c: Request, accepted: boolean) => {
    const { organisation } = c.get("service");
    const post = managedPostOf(c);
    const { start = 0, end } = c.req.query();
    const isWithin = (time: number) => time >= Number(start) && !(time >= Number(end));
    const hasAccepted = ({ user_id }: MemberRecord) => {
      const answer = post.answers.get(user_id);
      return answer?.value === 1 && isWithin(answer.answered_at);
    };
    const members = membersOf(organisation, organisation.rooms.get(post.loop_id)?.members ?? []);
    return members.filter((member) => hasAccepted(member) === accepted);
  };

  app.get("/get_accepted/:post/viewer_input/:field", (c) => {
    const accepted = membersWho(c, true);
    return c.json({ accepted: named(accepted), accepted_count: accepted.length });
  });

  app.get("/get_unaccepted/:post/viewer_input/:field", (c) => {
    const others = membersWho(c, false);
    return c.json({ not_accepted: named(others), total: others.length });
  });
});
