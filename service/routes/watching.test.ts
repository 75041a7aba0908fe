/*
 * Checks that a post stops asking its reader for completion once the attached film is watched to
 * the end or the attached course is finished. Each test starts with a fresh service, acts through
 * the routes and then reads the post back as peter, whose flag has to go from 1 to 0.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { createAnswers } from "../app.ts";
import { askAs } from "../askAs.ts";
import type { Sockets } from "../service.ts";
import { Service } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
  service.sockets = { send: vi.fn() } as Partial<Sockets> as Sockets;
});

const isOpen = async (post: number) => {
  const { posts } = await askAs(service, "peter", "GET", `/posts/${post}`);
  return posts[0].completion_requirement_not_met;
};

const atomOf = (post: number) => {
  const atom = [...service.organisation.atoms.values()].find(({ post_id }) => post_id === post);
  if (!atom) throw new Error(`Nothing is attached to ${post}`);
  return atom;
};

it("counts a film as seen only once this member has watched all of it", async () => {
  const report = (user: string, seconds: number) => {
    const query = { seconds_watched: seconds, user_id: 5, atom_id: atomOf(372).atom_id, video_duration: 60 };
    const values = Object.entries(query).map(([name, value]) => `${name}=${value}`);
    return askAs(service, user, "GET", `/track_user_view_time/0/videos?${values.join("&")}`);
  };
  // 55 of 60 seconds are stored but do not finish the film.
  await report("peter", 55);
  // The query still names member 5, who is peter, so a report sent by ann is refused although its
  // 60 seconds would be enough.
  expect((await report("ann", 60)).status).toBe(405);
  expect(await isOpen(372)).toBe(1);
  await report("peter", 60);
  expect(await isOpen(372)).toBe(0);
});

it("stores the result of a course for the member whose keys are sent", async () => {
  const finish = async (keys: Record<string, string>) => {
    const query = new URLSearchParams({ scorm_frame: "1", courseId: String(atomOf(373).atom_id), ...keys });
    const address = `/views?${query}`;
    const answer = await createAnswers(service)(address, false)?.(
      new Request(`http://local${address}`, { method: "POST" }),
    );
    return answer?.status;
  };
  // Without keys no session is found, and the refusal comes before anything is stored.
  expect(await finish({})).toBe(405);
  expect(await isOpen(373)).toBe(1);
  const [peter] = [...service.organisation.members.values()].filter(({ alias }) => alias === "peter");
  if (!peter) throw new Error("Peter is gone");
  const { shared_key, session_key } = service.sessions.start(peter);
  expect(await finish({ shared_key, session_key })).toBe(200);
  expect(await isOpen(373)).toBe(0);
});
