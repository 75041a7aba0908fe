/*
 * Serves standalone HTML pages that play courses and films, and stores the result when a course
 * page reports its end. A course page is opened with session keys and a course number in its
 * address. Its script steps through the lessons and then posts to that same address, so the same
 * values identify member and course again. Both requests pass the same check before anything is
 * shown or stored.
 */
import { html, raw } from "hono/html";
import { type Request, refuse, routes } from "../http.ts";
import { maySee } from "../rights.ts";
import { finish } from "./watching.ts";

const page = (title: string, content: unknown) => html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${title}</title>
    <style>
      html, body { height: 100%; margin: 0; }
      body { color: #26292d; font: 16px/1.5 system-ui, sans-serif; }
      video, iframe { display: block; width: 100%; height: 100%; border: 0; background: #14171b; }
      main { display: grid; gap: 16px; align-content: center; box-sizing: border-box; max-width: 560px; min-height: 100%; margin: 0 auto; padding: 24px; }
      h1, p { margin: 0; }
      h1 { font-size: 24px; }
      #count { color: #5d646b; font-size: 14px; }
      button { justify-self: start; min-height: 40px; padding: 8px 16px; border: 0; border-radius: 6px; background: #1a6fa3; color: #fff; font: inherit; cursor: pointer; }
    </style>
  </head>
  <body>${content}</body>
</html>`;

/**
 * The texts are written as JSON into a script element, so none of them may contain a closing
 * script tag.
 */
const lessons = [
  "Ask for no more than you need. What nobody has stored nobody can lose.",
  "Names, pictures and numbers of customers stay inside the company, also when a friend asks.",
  "Something went wrong? Say so on the same day. The first hours count.",
];

/**
 * The script goes in raw because escaped quotes would not be decoded inside a script element. The
 * title comes from a file name and therefore stays in the escaped part. The counter starts at 0:
 * with three lessons the button says Next at 0 and 1 and Finish at 2, and the click that makes it
 * 3 sends the result.
 */
const course = (title: string) =>
  page(
    title,
    html`<main><div id="count"></div><h1>${title}</h1><p></p><button type="button"></button></main>
    <script>${raw(`
      const lessons = ${JSON.stringify(lessons)};
      let shown = 0;
      const [count, text, button] = document.querySelectorAll("#count, p, button");
      const show = () => {
        count.textContent = shown + 1 + " of " + lessons.length;
        text.textContent = lessons[shown];
        button.textContent = shown + 1 < lessons.length ? "Next" : "Finish";
      };
      button.onclick = async () => {
        shown += 1;
        if (shown < lessons.length) return show();
        button.remove();
        const { ok } = await fetch(location, { method: "POST" });
        text.textContent = ok ? "Well done! Your result is kept." : "Your result could not be kept. Please open the course again.";
      };
      show();
    `)}</script>`,
  );

/** The member who opens a course, by the keys in its address. */
function studentOf(c: Request) {
  // An unknown session, course or post ends in the same 405 as a post that the member may not see.
  // A missing courseId becomes NaN, which finds no atom.
  const { sessions, organisation } = c.get("service");
  const session = sessions.find(c.req.query("shared_key"), c.req.query("session_key"));
  const atom = organisation.atoms.get(Number(c.req.query("courseId")));
  const post = organisation.posts.get(atom?.post_id ?? 0);
  if (!session || !atom || !post || !maySee(organisation, session.member, post)) refuse(405, "Not available.");
  return { member: session.member, atom };
}

/** Allows only web addresses, because a script address would run with the rights of this page. */
const webAddress = (address = "") => (/^https?:/i.test(address) ? address : "about:blank");

/** Players for courses and films, as pages of their own. */
export const views = routes((app) => {
  app.get("/views/*", (c) => {
    const { scorm_frame, iframe_url, thumbnail_url, video_url, mobile_video } = c.req.query();
    // Only the last ending is cut off, so safety.v2.zip gives the title safety.v2.
    if (scorm_frame) return c.html(course(studentOf(c).atom.content.file_name?.replace(/\.\w+$/, "") ?? "Course"));
    if (iframe_url)
      return c.html(page("Video", html`<iframe src="${webAddress(iframe_url)}" allowfullscreen></iframe>`));
    // Number keeps other text out of the path: 12 leads to /cdn/files/12.mp4.
    const film = mobile_video ? `/cdn/files/${Number(mobile_video)}.mp4` : webAddress(video_url);
    return c.html(page("Video", html`<video src="${film}" poster="/cdn/${thumbnail_url}" controls autoplay></video>`));
  });

  // Sending a result twice changes nothing, because finish returns early for a member who is
  // already stored.
  app.post("/views", (c) => {
    const { member, atom } = studentOf(c);
    finish(c, member, atom);
    return c.json({});
  });

  app.get("/csv_of_analytics/0/videos/:atom", (c) =>
    c.body("Member,Seconds watched,Finished\nAnn Lee,60,yes\nJohn Doe,25,no\n", 200, {
      "content-type": "text/csv",
      "content-disposition": 'attachment; filename="video.csv"',
    }),
  );
});
