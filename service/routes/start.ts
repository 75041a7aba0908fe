/*
 * Answers one address in two ways: with a home parameter it gives the content beside the feed,
 * otherwise the data for the shell. Both read the organisation's records and pass them through the
 * present functions for the member who asks. In the shell's data, roomsOf decides which rooms are
 * sent and the folders follow from those rooms. On the home page, one filtered list of posts feeds
 * both the featured posts and the tasks.
 */
import { concerns, hasCompleted, isOfType } from "../answers.ts";
import { plugins } from "../data/plugins.ts";
import { memberOf, type Request, routes } from "../http.ts";
import { presentForm } from "../present/forms.ts";
import { presentPeople } from "../present/people.ts";
import { presentPost } from "../present/posts.ts";
import { presentFolder, presentRoom } from "../present/rooms.ts";
import type { PostRecord } from "../records.ts";
import { maySee, roomsOf } from "../rights.ts";
import { appSettings } from "./settings.ts";

/**
 * A missing date counts as infinitely late, so that such tasks go behind the dated ones. A
 * due_date of 0 counts as missing too.
 */
const dueDate = (post: PostRecord) => Number(post.values.due_date) || Number.POSITIVE_INFINITY;

/** The content beside the home feed: featured posts of the member's rooms, and the tasks that are due next. */
function homePage(c: Request) {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  // Membership is asked for besides maySee, so a post that the member may see in a room they have
  // not joined does not appear here.
  const posts = [...organisation.posts.values()].filter(
    (post) =>
      post.status === "visible" &&
      organisation.rooms.get(post.loop_id)?.members.has(member.user_id) &&
      maySee(organisation, member, post),
  );
  const isOpenTask = (post: PostRecord) =>
    isOfType(organisation, post, "task") &&
    concerns(member, post.values.assigned_to) &&
    !hasCompleted(organisation, member, post);
  const present = (post: PostRecord) => presentPost(organisation, member, post);
  // filter makes a new array, so sorting the tasks does not change the order of the featured posts
  // below.
  const tasks = posts.filter(isOpenTask).sort((one, other) => (dueDate(one) < dueDate(other) ? -1 : 1));
  return {
    app_name: appSettings(c).app_name,
    featured_posts: posts.filter((post) => post.featured_post).map(present),
    my_tasks: tasks.slice(0, 4).map(present),
  };
}

/** The data with which the signed-in shell starts, and the home page. */
export const start = routes((app) => {
  app.get("/views", (c) => {
    if (c.req.query("home")) return c.json({ home: homePage(c) });
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const rooms = roomsOf(organisation, member);
    // Folders are sent only for these rooms, so the client gets no folder whose room it lacks.
    const roomIds = new Set(rooms.map((room) => room.loop_id));
    // client_settings is a JSON text inside the JSON answer, so the client has to parse it
    // separately.
    return c.json({
      client_settings: JSON.stringify(member.client_settings),
      user_menu_settings: member.menu_settings,
      global_menu_settings: organisation.olderMenu,
      loops: rooms.map((room) => presentRoom(organisation, member, room)),
      folders: [...organisation.folders.values()]
        .filter((folder) => roomIds.has(folder.loop_id))
        .map((folder) => presentFolder(organisation, member, folder)),
      forms: [...organisation.forms.values()].map((form) => presentForm(organisation, form)),
      managers: presentPeople(organisation, member.managed),
      direct_report_user_ids: [...member.direct_reports],
      plugins,
      is_external_user: member.external_user === 1,
    });
  });
});
