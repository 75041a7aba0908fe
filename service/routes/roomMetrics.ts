/*
 * Draws a page with a room's totals and a bar chart of its new posts per week. The member is found
 * by the shared key in the query, and only administrators of the room or members with the level
 * "team" get the page. All figures are counted from the stored posts and comments at each request.
 */
import { html } from "hono/html";
import { allow, routes } from "../http.ts";
import { postsOf } from "../organisation.ts";
import { hasLevel, isRoomAdministrator } from "../rights.ts";

/**
 * In seconds, like the clock and the creation times that it divides.
 */
const week = 7 * 24 * 60 * 60;
const weeks = 8;

/** The figures of a room, as the page of the maker's own plug-in shows them. */
export const roomMetrics = routes((app) => {
  app.get("/plugincore/index.php/plugins/metrics/loop_metrics_display", (c) => {
    const { organisation, clock, sessions } = c.get("service");
    const member = sessions.findByShared(c.req.query("shared_key"))?.member;
    const room = organisation.rooms.get(Number(c.req.query("loop_id")));
    // An unknown key or room is refused here too, before either is used.
    allow(member && room && (isRoomAdministrator(organisation, member, room) || hasLevel(member, "team")));
    const posts = postsOf(organisation, room);
    const ids = new Set(posts.map((post) => post.post_id));
    // Comments are counted through the ids of the room's posts; the set saves a search through all
    // posts for each comment.
    const comments = [...organisation.comments.values()].filter((comment) => ids.has(comment.post_id));
    const figures = { Members: room.members.size, Posts: posts.length, Comments: comments.length };
    const perWeek = Array.from({ length: weeks }, (_, index) => {
      // The oldest week comes first: index 0 has age 7 and the last index age 0. A post made 10
      // days ago gives 10 / 7, rounded down to age 1, and so counts at index 6. Posts of 8 weeks
      // or older fall into no bar.
      const age = weeks - 1 - index;
      return posts.filter((post) => Math.floor((clock.now() - post.created) / week) === age).length;
    });
    // At least 1, so that a room without new posts doesn't lead to a division by zero.
    const most = Math.max(1, ...perWeek);
    // The highest bar takes 80% of the height, which leaves space for the number above it. With a
    // maximum of 5, a week with 2 posts gets 32%.
    return c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>Analytics</title>
    <style>
      body { margin: 25px; color: #26292d; font: 14px/1.5 system-ui, sans-serif; }
      dl { display: flex; flex-wrap: wrap; gap: 32px; margin: 0 0 32px; }
      dd { margin: 0; font-size: 24px; font-weight: 600; }
      h1 { font-size: 14px; }
      ol { display: flex; gap: 8px; align-items: end; height: 160px; margin: 0; padding: 0; list-style: none; }
      li { flex: 1; min-height: 2px; background: #268fce; color: #26292d; text-align: center; }
      li span { position: relative; top: -22px; }
    </style>
  </head>
  <body>
    <dl>${Object.entries(figures).map(([name, value]) => html`<div><dt>${name}</dt><dd>${value}</dd></div>`)}</dl>
    <h1>New posts in the last ${weeks} weeks</h1>
    <ol>${perWeek.map((count) => html`<li style="height: ${Math.round((80 * count) / most)}%"><span>${count}</span></li>`)}</ol>
  </body>
</html>`);
  });
});
